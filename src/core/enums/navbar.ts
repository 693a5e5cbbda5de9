/**
 * Category and ProductList share 2, so numbers don't identify one screen.
 */
export const NavbarShowType = {
  Home: 1,
  Category: 2,
  ProductList: 2,
  ProductDetails: 3,
  ProductSearchList: 4,
  MessageCenter: 5,
  Home_Slide: 6,
  ProductDetails_Slide: 7,
  NewProductList: 8,
  ArrivingSoonList: 9,
}
