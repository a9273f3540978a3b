/** Where a class that is mixed into others keeps the set-up of its fields. */
const fakeConstructor: unique symbol = Symbol('constructor');
export { fakeConstructor as constructor };
