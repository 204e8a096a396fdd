/**
 * Zone.js would rewrite every `on…` property of the browser's classes, which costs the start more than all else it does.
 * Handlers that change what is shown are added with `addEventListener` instead.
 */
Object.assign(globalThis, { __Zone_disable_on_property: true });

// The app uses none of these.
for (const patch of ['blocking', 'customElements', 'XHR'])
  Object.assign(globalThis, { [`__Zone_disable_${patch}`]: true });

export {};
