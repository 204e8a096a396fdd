import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const mapsRoutes: readonly PageRoute[] = [
  { path: 'accept-states', load: notBuilt }, // JobAcceptStatesPageComponent
  { path: 'consumer_edit_address', load: notBuilt }, // EditAddressPageComponent
  { path: 'consumer_edit_address_load', load: notBuilt, data: { type: 'load' } }, // EditAddressPageComponent
  { path: 'consumer_editor_address/:id', load: notBuilt }, // EditorAddressPageComponent
  { path: 'consumer_editor_address', load: notBuilt }, // EditorAddressPageComponent
  { path: 'driver_editor_address_shipping', load: notBuilt, data: { type: 'shipping' } }, // EditorAddressPageComponent
  { path: 'driver_editor_address_register', load: notBuilt, data: { type: 'register' } }, // EditorAddressPageComponent
];
