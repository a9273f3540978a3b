import { val } from '#client/framework/reactive/react-index.ts';
import { KnowledgeConfigType } from '../../../generated/KnowledgeConfigTable/KnowledgeConfigType.ts';
import {
  type KnowledgeLevel,
  knowledgeLvTitleConfigTable,
} from '../../../generated/KnowledgeLvTitleConfigTable/KnowledgeLvTitleConfigTable.ts';

/** Numbers as in the configuration table. */
export enum ManorPlayerAbilityType {
  Farm = 1,
  Animal,
  Fabricate,
}

/** One kind of knowledge, with the farmer's level and experience in it. */
export class ManorPlayerAbility extends KnowledgeConfigType {
  /** 0 until the server has sent it. */
  @val lv = 0;
  /** Total over all levels. */
  @val exp = 0;

  /** Table rows by level. */
  get levelDatas(): ReadonlyMap<number, KnowledgeLevel> {
    return knowledgeLvTitleConfigTable.getBySubId(this.subId) ?? new Map();
  }
  private get row(): KnowledgeLevel | undefined {
    return this.levelDatas.get(this.lv);
  }

  get needExp(): number | undefined {
    return this.row?.needExp;
  }
  get effect(): number | undefined {
    return this.row?.effectNum;
  }
  get effectDec(): string | undefined {
    return this.row?.effectDec;
  }
  get title(): string | undefined {
    return this.row?.titleName;
  }
  get icon(): number | undefined {
    return this.row?.titleIcon;
  }
  get reward(): KnowledgeLevel['titleReward'] | undefined {
    return this.row?.titleReward;
  }
}

/** Formats an effect in hundredths of a percent: -500 becomes -5%. */
export const effectText = (effect: number): string => `${effect / 100}%`;
/** The description without its percentage. */
export const effectName = ({ effectDec }: Pick<KnowledgeLevel, 'effectDec'>): string => effectDec.replace('{0}', '');
