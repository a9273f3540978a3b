// Rows of config tables, and the ids by which client and server name them.

export { DRESS_UP, SEASON_DRESS } from '../hall/dressUp/dressUpTable.ts';
export { ChannelType } from '../src/framework/sdk/base/enums/type.ts';
export { BuildingID } from '../src/generated/BuildingConfigTable/BuildingID.ts';
export type { ConfigRows } from '../src/generated/configTypes.ts';
export { KnowledgeID } from '../src/generated/KnowledgeConfigTable/KnowledgeID.ts';
