// The part of the card room that the login needs: the pushes of a table, and the model that they write. The other files load
// with the table's prefabs.

export default import.meta.glob(['./main/parse/*Pushes.ts', './util/registry.ts'], { eager: true });
