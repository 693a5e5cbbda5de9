export const home = {
  Home: () => import('./Home/Home.vue'),
}
