import type { RowOf } from '../../framework/config/ConfigType.ts';
import { AchievementConfigType } from './AchievementConfigTable/AchievementConfigType.ts';
import { AchievementStageConfigType } from './AchievementStageConfigTable/AchievementStageConfigType.ts';
import { AnimalBreedingConfigType } from './AnimalBreedingConfigTable/AnimalBreedingConfigType.ts';
import { AnimalBuyConfigType } from './AnimalBuyConfigTable/AnimalBuyConfigType.ts';
import { AppearanceConfigType } from './AppearanceConfigTable/AppearanceConfigType.ts';
import { BuildingConfigType } from './BuildingConfigTable/BuildingConfigType.ts';
import { CardLibraryConfigType } from './CardLibraryConfigTable/CardLibraryConfigType.ts';
import { CheckInConfigType } from './CheckInConfigTable/CheckInConfigType.ts';
import { EmojiConfigType } from './EmojiConfigTable/EmojiConfigType.ts';
import { FeatureOpenConfigType } from './FeatureOpenConfigTable/FeatureOpenConfigType.ts';
import { FeedFacProConfigType } from './FeedFacProConfigTable/FeedFacProConfigType.ts';
import { FeedFactoryConfigType } from './FeedFactoryConfigTable/FeedFactoryConfigType.ts';
import { FirstChargeConfigType } from './FirstChargeConfigTable/FirstChargeConfigType.ts';
import { FormationConfigType } from './FormationConfigTable/FormationConfigType.ts';
import { GameMusicConfigType } from './GameMusicConfigTable/GameMusicConfigType.ts';
import { GuidConfigType } from './GuidConfigTable/GuidConfigType.ts';
import { IdentityPromotionConfigType } from './IdentityPromotionConfigTable/IdentityPromotionConfigType.ts';
import { ItemPathConfigType } from './ItemPathConfigTable/ItemPathConfigType.ts';
import { KnowledgeConfigType } from './KnowledgeConfigTable/KnowledgeConfigType.ts';
import { KnowledgeLvTitleConfigType } from './KnowledgeLvTitleConfigTable/KnowledgeLvTitleConfigType.ts';
import { LevelGiftConfigType } from './LevelGiftConfigTable/LevelGiftConfigType.ts';
import { LuckyHouseBasicConfigType } from './LuckyHouseBasicConfigTable/luckyHouseBasicConfigType.ts';
import { LuckyHousePrizeConfigType } from './LuckyHousePrizeConfigTable/LuckyHousePrizeConfigType.ts';
import { ManorFacPosConfigType } from './ManorFacPosConfigTable/ManorFacPosConfigType.ts';
import { ManorFactoryConfigType } from './ManorFactoryConfigTable/ManorFactoryConfigType.ts';
import { ManorLegumesConfigType } from './ManorLegumesConfigTable/ManorLegumesConfigType.ts';
import { ManorLevelConfigType } from './ManorLevelConfigTable/ManorLevelConfigtype.ts';
import { ManorPassRewardConfigType } from './ManorPassRewardConfigTable/ManorPassRewardConfigType.ts';
import { ManorPassTaskConfigType } from './ManorPassTaskConfigTable/ManorPassTaskConfigType.ts';
import { ManorPrivilegeConfigType } from './ManorPrivilegeConfigTable/ManorPrivilegeConfigType.ts';
import { ManorRoleTitleConfigType } from './ManorRoleTitleConfigTable/ManorRoleTitleConfigType.ts';
import { MiscellaneousConfigType } from './MiscellaneousConfigTable/MiscellaneousConfigType.ts';
import { MonthlyCardConfigType } from './MonthlyCardConfigTable/MonthlyCardConfigType.ts';
import { NobleConfigType } from './NobleConfigTable/NobleConfigType.ts';
import { PassBuyConfigType } from './PassBuyConfigTable/PassBuyConfigType.ts';
import { PlantConfigType } from './PlantConfigTable/PlantConfigType.ts';
import { RankListConfigType } from './RankListConfigTable/RankListConfigType.ts';
import { RankRewardConfigType } from './RankRewardConfigTable/RankRewardConfigType.ts';
import { RegisterConfigType } from './RegisterConfigTable/RegisterConfigType.ts';
import { SceneExpansionConfigType } from './SceneExpansionConfigTable/SceneExpansionConfigType.ts';
import { SevenDayActivityConfigType } from './SevenDayActivityConfigTable/SevenDayActivityConfigType.ts';
import { SevenDayTaskConfigType } from './SevenDayTaskConfigTable/SevenDayTaskConfigType.ts';
import { ShopConfigType } from './ShopConfigTable/ShopConfigType.ts';
import { ShopEmployConfigType } from './ShopEmployConfigTable/ShopEmployConfigType.ts';
import { ShopSeatConfigType } from './ShopSeatConfigTable/ShopSeatConfigType.ts';
import { StationLvConfConfigType } from './StationLvConfConfigTable/StationLvConfConfigType.ts';
import { StationOrderConfConfigType } from './StationOrderConfConfigTable/StationOrderConfConfigType.ts';
import { StationOrderDayConfigType } from './StationOrderDayConfigTable/StationOrderDayConfigType.ts';
import { TaskActiveChestConfigType } from './TaskActiveChestConfigTable/TaskActiveChestConfigType.ts';
import { TaskConfigType } from './TaskConfigTable/TaskConfigType.ts';
import { VideoDesConfigType } from './VideoDesConfigTable/VideoDesConfigType.ts';
import { WarehouseConfigType } from './WarehouseConfigTable/WarehouseConfigType.ts';
import { WarehouseGrowConfigType } from './WarehouseGrowConfigTable/WarehouseGrowConfigType.ts';

/** The row type of each file. */
export const configTypes = {
  cfg_achievement: AchievementConfigType,
  cfg_achievementStage: AchievementStageConfigType,
  cfg_animalBreeding: AnimalBreedingConfigType,
  cfg_animalBuy: AnimalBuyConfigType,
  cfg_building: BuildingConfigType,
  cfg_formation: FormationConfigType,
  cfg_ManorFacPos: ManorFacPosConfigType,
  cfg_sceneExpansion: SceneExpansionConfigType,
  cfg_cardLibrary: CardLibraryConfigType,
  cfg_checkIn: CheckInConfigType,
  cfg_emoji: EmojiConfigType,
  cfg_feature_open: FeatureOpenConfigType,
  cfg_feedFacPro: FeedFacProConfigType,
  cfg_feedFactory: FeedFactoryConfigType,
  cfg_firstCharge: FirstChargeConfigType,
  cfg_gameMusic: GameMusicConfigType,
  cfg_guid: GuidConfigType,
  cfg_item: WarehouseConfigType,
  cfg_itemPath: ItemPathConfigType,
  cfg_identityPromotion: IdentityPromotionConfigType,
  cfg_knowledge: KnowledgeConfigType,
  cfg_knowledgeLvTitle: KnowledgeLvTitleConfigType,
  cfg_manor_addtion: ManorLegumesConfigType,
  cfg_manorRoleTitle: ManorRoleTitleConfigType,
  cfg_login_activity: RegisterConfigType,
  cfg_luckyHouseBasic: LuckyHouseBasicConfigType,
  cfg_luckyHousePrize: LuckyHousePrizeConfigType,
  cfg_ManorFactory: ManorFactoryConfigType,
  cfg_manorLevel: ManorLevelConfigType,
  cfg_levelGift: LevelGiftConfigType,
  cfg_manorPassReward: ManorPassRewardConfigType,
  cfg_manorPassTask: ManorPassTaskConfigType,
  cfg_manorPrivilege: ManorPrivilegeConfigType,
  cfg_monthlyCard: MonthlyCardConfigType,
  cfg_miscellaneous: MiscellaneousConfigType,
  cfg_Noble: NobleConfigType,
  cfg_passBuy: PassBuyConfigType,
  cfg_plant: PlantConfigType,
  cfg_rankList: RankListConfigType,
  cfg_rankReward: RankRewardConfigType,
  cfg_ActvityTaskConf: TaskActiveChestConfigType,
  cfg_sevenDayActivity: SevenDayActivityConfigType,
  cfg_sevenDayTask: SevenDayTaskConfigType,
  cfg_shop: ShopConfigType,
  cfg_shopEmploy: ShopEmployConfigType,
  cfg_shopSeat: ShopSeatConfigType,
  cfg_StationLvConf: StationLvConfConfigType,
  cfg_StationOrderConf: StationOrderConfConfigType,
  cfg_StationOrderDay: StationOrderDayConfigType,
  cfg_skin: AppearanceConfigType,
  cfg_task: TaskConfigType,
  cfg_videoDes: VideoDesConfigType,
  cfg_warehouseGrow: WarehouseGrowConfigType,
};

/** The rows of each file, as plain objects. */
export type ConfigRows = {
  [File in keyof typeof configTypes]: RowOf<InstanceType<(typeof configTypes)[File]>>;
};
