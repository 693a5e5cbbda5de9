export const home = {
  Home: () => import('./Home/Home.vue'),
  AdvertisingPage: () => import('./AdvertisingPage/AdvertisingPage.vue'),
}
