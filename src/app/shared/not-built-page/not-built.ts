/** For the rows of screens that are still to come; the class beside a row will take its place. */
export const notBuilt = () => import('./not-built-page.component').then((file) => file.NotBuiltPageComponent);
