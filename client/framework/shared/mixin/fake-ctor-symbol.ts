/** Under this key, a class for mixing has the method that initialises its fields. */
const fakeConstructor: unique symbol = Symbol('constructor');
export { fakeConstructor as constructor };
