/** A function under this key makes the copies of its object. */
export const toClone: unique symbol = Symbol('clone-custom');
