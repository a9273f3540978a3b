// Working times including the player's privileges and knowledge, as screens show them in advance.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import type { AnimalBreedingConfigType } from '../../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigType.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { KnowledgeID } from '../../../generated/KnowledgeConfigTable/KnowledgeID.ts';
import type { ManorFactoryConfigType } from '../../../generated/ManorFactoryConfigTable/ManorFactoryConfigType.ts';
import type { PlantConfigType } from '../../../generated/PlantConfigTable/PlantConfigType.ts';
import { manorPrivilegeHelper } from './ManorPrivilegeHelper.ts';
import { quickened, Work } from './work.ts';

/** Titles and the pass have privileges that shorten work; member cards don't. */
function privilegeRate(work: Work): number {
  const { roleTitle } = farm.player!;
  const ofTitle = roleTitle.getDataFromLevel(roleTitle.curPromotionID)?.titlePrivilege ?? [];
  const ofPass = apc.ManorPassHelper?.unLockPids ?? [];
  return [...ofTitle, ...ofPass]
    .map((id) => manorPrivilegeHelper.getPrivilegeInfoFormPid(id))
    .reduce((sum, row) => sum + (row?.privilegeType === Number(work) ? row.effectValue : 0), 0);
}

function secondsFor(work: Work, minutes: number, knowledge?: KnowledgeID): number {
  const learned = knowledge ? (farm.player!.abilitys.get(knowledge)?.effect ?? 0) : 0;
  return quickened(minutes * 60, privilegeRate(work) + learned);
}

export const growingTime = ({ productionTime }: Pick<RowOf<PlantConfigType>, 'productionTime'>): number =>
  secondsFor(Work.Planting, productionTime, KnowledgeID.FarmKnowledge);

export const feedingTime = ({ feedtime }: Pick<RowOf<AnimalBreedingConfigType>, 'feedtime'>): number =>
  secondsFor(Work.Feeding, feedtime, KnowledgeID.AnimalKnowledge);

/** Knowledge only shortens the production of feed. */
export const makingTime = ({
  productId,
  productionTime,
}: Pick<RowOf<ManorFactoryConfigType>, 'productId' | 'productionTime'>): number =>
  secondsFor(
    Work.Production,
    productionTime,
    productId === Number(BuildingID.FeedFactory) ? KnowledgeID.FabricateKnowledge : undefined,
  );

/** Formats a time: 10分, 6分42秒 or 48秒 */
export function workTimeText(seconds: number): string {
  const [minutes, rest] = [Math.floor(seconds / 60), seconds % 60];
  return (minutes > 0 ? `${minutes}分` : '') + (rest > 0 ? `${rest}秒` : '');
}
