// What the login needs of the card room: the pushes of a table and the model that they write. The other files come with the
// table's prefabs.

export default import.meta.glob(['./main/parse/*Pushes.ts', './util/registry.ts'], { eager: true });
