/**
 * Names three skill ids, which lie a thousand apart.
 */
export enum KnowledgeID {
  FarmKnowledge = 1001,
  AnimalKnowledge = 2001,
  FabricateKnowledge = 3001,
}
