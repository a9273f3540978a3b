/** An object can define its own way to be cloned with a method under this key. */
export const toClone: unique symbol = Symbol('clone-custom');
