/*
 * Ties the paths of the address and map pages to components that are imported only when a page's
 * `load` is called. Paths that share a loader open the same component and differ in their `data`
 * or in an `:id`.
 */
import { PageRoute } from '@platform/page-stack';

const book = () => import('./edit-address-page/edit-address-page.component').then((file) => file.EditAddressPageComponent);
const editor = () => import('./editor-address-page/editor-address-page.component').then((file) => file.EditorAddressPageComponent);
const servedStates = () => import('./job-accept-states-page/job-accept-states-page.component').then((file) => file.JobAcceptStatesPageComponent);

/**
 * The gallery paths join the table only while `VENDARO_ENV` isn't 'prod'; otherwise the spread
 * adds an empty array.
 */
export const mapsRoutes: readonly PageRoute[] = [
  { path: 'accept-states', load: servedStates },
  { path: 'consumer_edit_address', load: book },
  { path: 'consumer_edit_address_load', load: book, data: { type: 'load' } },
  { path: 'consumer_editor_address/:id', load: editor },
  { path: 'consumer_editor_address', load: editor },
  { path: 'driver_editor_address_shipping', load: editor, data: { type: 'shipping' } },
  { path: 'driver_editor_address_register', load: editor, data: { type: 'register' } },
  ...(VENDARO_ENV === 'prod' ? [] : ['gallery-maps', 'gallery-maps/:uuid'].map((path) => ({ path, load: () => import('./gallery-maps/gallery-maps.component').then((f) => f.GalleryMapsComponent) }))),
];
