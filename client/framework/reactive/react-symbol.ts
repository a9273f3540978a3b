/** Reading it on anything answers its `ReactiveType`. */
export const ReactiveTypeProp: unique symbol = Symbol('reactive-type');
/** Reading it on anything reactive answers its handler. */
export const ReactiveHandlerProp: unique symbol = Symbol('reactive-handler');

// What an effect depends on beyond single keys.
/** The set of keys, or the values as a whole. */
export const ReactIterateKey: unique symbol = Symbol('reactive-iterate-key');
/** Any change at all. */
export const ReactAnyKey: unique symbol = Symbol('reactive-any-key');
/** The keys and the size of a map or set. */
export const ReactMapKeyIterateKey: unique symbol = Symbol('reactive-map-key-iterate-key');
