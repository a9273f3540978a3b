import { val } from '#client/framework/reactive/react-index.ts';
import { KnowledgeConfigType } from '../../../generated/KnowledgeConfigTable/KnowledgeConfigType.ts';
import {
  type KnowledgeLevel,
  knowledgeLvTitleConfigTable,
} from '../../../generated/KnowledgeLvTitleConfigTable/KnowledgeLvTitleConfigTable.ts';

/** As the table has them. */
export enum ManorPlayerAbilityType {
  Farm = 1,
  Animal,
  Fabricate,
}

/** One kind of knowledge, and how much of it the farmer has. */
export class ManorPlayerAbility extends KnowledgeConfigType {
  /** 0 until the server has told it. */
  @val lv = 0;
  /** Of all levels together. */
  @val exp = 0;

  /** By level. */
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

/** As screens write it: -500 is -5%. */
export const effectText = (effect: number): string => `${effect / 100}%`;
/** The words before the rate. */
export const effectName = ({ effectDec }: Pick<KnowledgeLevel, 'effectDec'>): string => effectDec.replace('{0}', '');
