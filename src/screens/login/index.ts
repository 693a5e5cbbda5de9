export const login = {
  Login: () => import('./Login/Login.vue'),
}
