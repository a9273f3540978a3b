// The configuration tables that are loaded at the start.

import type { JsonMapConfigTable } from '../../framework/config/JsonMapConfigTable.ts';
import { res } from '../../framework/res/res-root.ts';
import { toast } from '../../framework/toast/toast-module.ts';
import { achievementConfigTable } from '../generated/AchievementConfigTable/AchievementConfigTable.ts';
import { achievementStageConfigTable } from '../generated/AchievementStageConfigTable/AchievementStageConfigTable.ts';
import { animalBreedingConfigTable } from '../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { animalBuyConfigTable } from '../generated/AnimalBuyConfigTable/AnimalBuyConfigTable.ts';
import { appearanceConfigTable } from '../generated/AppearanceConfigTable/AppearanceConfigTable.ts';
import { buildingConfigTable } from '../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { cardLibraryConfigTable } from '../generated/CardLibraryConfigTable/CardLibraryConfigTable.ts';
import { checkInConfigTable } from '../generated/CheckInConfigTable/CheckInConfigTable.ts';
import { emojiConfigTable } from '../generated/EmojiConfigTable/EmojiConfigTable.ts';
import { featureOpenConfigTable } from '../generated/FeatureOpenConfigTable/FeatureOpenConfigTable.ts';
import { firstChargeConfigTable } from '../generated/FirstChargeConfigTable/FirstChargeConfigTable.ts';
import { formationConfigTable } from '../generated/FormationConfigTable/FormationConfigTable.ts';
import { GameMusicConfigTable } from '../generated/GameMusicConfigTable/GameMusicConfigTable.ts';
import { guidConfigTable } from '../generated/GuidConfigTable/GuidConfigTable.ts';
import { identityPromotionConfigTable } from '../generated/IdentityPromotionConfigTable/IdentityPromotionConfigTable.ts';
import { itemPathConfigTable } from '../generated/ItemPathConfigTable/ItemPathConfigTable.ts';
import { knowledgeConfigTable } from '../generated/KnowledgeConfigTable/KnowledgeConfigTable.ts';
import { knowledgeLvTitleConfigTable } from '../generated/KnowledgeLvTitleConfigTable/KnowledgeLvTitleConfigTable.ts';
import { levelGiftConfigTable } from '../generated/LevelGiftConfigTable/LevelGiftConfigTable.ts';
import { LuckyHouseBasicConfigTable } from '../generated/LuckyHouseBasicConfigTable/LuckyHouseBasicConfigTable.ts';
import { luckyHousePrizeConfigTable } from '../generated/LuckyHousePrizeConfigTable/LuckyHousePrizeConfigTable.ts';
import { manorFacPosConfigTable } from '../generated/ManorFacPosConfigTable/ManorFacPosConfigTable.ts';
import { manorFactoryConfigTable } from '../generated/ManorFactoryConfigTable/ManorFactoryConfigTable.ts';
import { manorLegumesConfigTable } from '../generated/ManorLegumesConfigTable/ManorLegumesConfigTable.ts';
import { manorLevelConfigTable } from '../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { manorPassRewardConfigTable } from '../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { manorPassTaskConfigTable } from '../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { manorPrivilegeConfigTable } from '../generated/ManorPrivilegeConfigTable/ManorPrivilegeConfigTable.ts';
import { manorRoleTitleConfigTable } from '../generated/ManorRoleTitleConfigTable/ManorRoleTitleConfigTable.ts';
import { miscellaneousConfigTable } from '../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { monthlyCardConfigTable } from '../generated/MonthlyCardConfigTable/MonthlyCardConfigTable.ts';
import { nobleConfigTable } from '../generated/NobleConfigTable/NobleConfigTable.ts';
import { npcConfigTable } from '../generated/NpcConfigTable/NpcConfigTable.ts';
import { plantConfigTable } from '../generated/PlantConfigTable/PlantConfigTable.ts';
import { rankListConfigTable } from '../generated/RankListConfigTable/RankListConfigTable.ts';
import { rankRewardConfigTable } from '../generated/RankRewardConfigTable/RankRewardConfigTable.ts';
import { registerConfigTable } from '../generated/RegisterConfigTable/RegisterConfigTable.ts';
import { sceneExpansionConfigTable } from '../generated/SceneExpansionConfigTable/SceneExpansionConfigTable.ts';
import { sevenDayActivityConfigTable } from '../generated/SevenDayActivityConfigTable/SevenDayActivityConfigTable.ts';
import { sevenDayTaskConfigTable } from '../generated/SevenDayTaskConfigTable/SevenDayTaskConfigTable.ts';
import { shopConfigTable } from '../generated/ShopConfigTable/ShopConfigTable.ts';
import { shopEmployConfigTable } from '../generated/ShopEmployConfigTable/ShopEmployConfigTable.ts';
import { shopSeatConfigTable } from '../generated/ShopSeatConfigTable/ShopSeatConfigTable.ts';
import { stationLvConfConfigTable } from '../generated/StationLvConfConfigTable/StationLvConfConfigTable.ts';
import { stationOrderDayConfigTable } from '../generated/StationOrderDayConfigTable/StationOrderDayConfigTable.ts';
import { taskActiveChestConfigTable } from '../generated/TaskActiveChestConfigTable/TaskActiveChestConfigTable.ts';
import { taskConfigTable } from '../generated/TaskConfigTable/TaskConfigTable.ts';
import { videoDesConfigTable } from '../generated/VideoDesConfigTable/VideoDesConfigTable.ts';
import { warehouseConfigTable } from '../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { warehouseGrowConfigTable } from '../generated/WarehouseGrowConfigTable/WarehouseGrowConfigTable.ts';

export const configTables: readonly Pick<JsonMapConfigTable<object>, 'load' | 'loaded' | 'fileName'>[] = [
  achievementConfigTable,
  achievementStageConfigTable,
  animalBreedingConfigTable,
  animalBuyConfigTable,
  appearanceConfigTable,
  buildingConfigTable,
  cardLibraryConfigTable,
  checkInConfigTable,
  emojiConfigTable,
  featureOpenConfigTable,
  formationConfigTable,
  firstChargeConfigTable,
  GameMusicConfigTable,
  guidConfigTable,
  identityPromotionConfigTable,
  knowledgeConfigTable,
  knowledgeLvTitleConfigTable,
  itemPathConfigTable,
  LuckyHouseBasicConfigTable,
  luckyHousePrizeConfigTable,
  manorFacPosConfigTable,
  manorFactoryConfigTable,
  manorLegumesConfigTable,
  manorRoleTitleConfigTable,
  manorLevelConfigTable,
  levelGiftConfigTable,
  manorPassRewardConfigTable,
  manorPassTaskConfigTable,
  manorPrivilegeConfigTable,
  miscellaneousConfigTable,
  monthlyCardConfigTable,
  nobleConfigTable,
  npcConfigTable,
  plantConfigTable,
  rankListConfigTable,
  rankRewardConfigTable,
  registerConfigTable,
  sceneExpansionConfigTable,
  sevenDayActivityConfigTable,
  sevenDayTaskConfigTable,
  shopConfigTable,
  shopEmployConfigTable,
  shopSeatConfigTable,
  stationLvConfConfigTable,
  stationOrderDayConfigTable,
  taskActiveChestConfigTable,
  taskConfigTable,
  videoDesConfigTable,
  warehouseConfigTable,
  warehouseGrowConfigTable,
];

/** Interval of the notice that loading takes long. */
const NOTICE_MS = 10_000;

/** Loads all tables in parallel. Returns the names of the files that failed. */
export async function loadConfigTables(): Promise<string[]> {
  const telling = setInterval(() => toast.show('网络不佳，正在重新加载游戏数据', false), NOTICE_MS);
  // Load the bundle first, so that not every table requests it.
  await res.loadBundle({ bundleName: 'gameJson-assets' });
  const results = await Promise.all(configTables.map(async (table) => ({ table, result: await table.load() })));
  clearInterval(telling);
  return results.flatMap(({ table, result }) => (result.ok ? [] : [table.fileName]));
}
