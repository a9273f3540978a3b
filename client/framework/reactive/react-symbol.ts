/** Reading this key returns the `ReactiveType` of a value. */
export const ReactiveTypeProp: unique symbol = Symbol('reactive-type');
/** Reading this key returns the handler of a reactive value. */
export const ReactiveHandlerProp: unique symbol = Symbol('reactive-handler');

// Dependencies other than single keys.
/** The list of keys, or all values. */
export const ReactIterateKey: unique symbol = Symbol('reactive-iterate-key');
/** Any change. */
export const ReactAnyKey: unique symbol = Symbol('reactive-any-key');
/** The keys and the size of a map or set. */
export const ReactMapKeyIterateKey: unique symbol = Symbol('reactive-map-key-iterate-key');
