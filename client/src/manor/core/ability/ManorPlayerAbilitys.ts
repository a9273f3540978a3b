// The farmer's knowledge. The server counts it and applies its effects; the client shows new levels and titles.

import { apc } from '#client/framework/apc.ts';
import { shallow } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { knowledgeConfigTable } from '../../../generated/KnowledgeConfigTable/KnowledgeConfigTable.ts';
import {
  type KnowledgeLevel,
  knowledgeLvTitleConfigTable,
} from '../../../generated/KnowledgeLvTitleConfigTable/KnowledgeLvTitleConfigTable.ts';
import { claim } from '../../../net/ask.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { ManorPlayerAbility, ManorPlayerAbilityType } from './ManorPlayerAbility.ts';

const log = logger('farm');

export type AbilityInfo = NonNullable<Message<'manage_hall_cmd', 'S2C_KNOWLEDGE_INFO'>['abilityInfo']>;
type AbilityRecord = Pick<AbilityInfo, 'subId' | 'level' | 'exper'>;

declare global {
  interface Doors {
    KnowledgeLevelDialog?: { showUI(data: { oldLv: number; subId: number }): Promise<unknown> };
    TitleUpgradeDialog?: {
      showUI(data: { subId: number; level: number; reward: AbilityInfo['reward'] }): Promise<unknown>;
    };
  }
}

const FAILED = '数据异常';

export class ManorPlayerAbilitys extends XObject {
  @shallow cfgAbilities = new Map<number, ManorPlayerAbility>();
  /** The last records from the server. */
  @shallow abilityDatas: readonly AbilityRecord[] = [];

  constructor() {
    super();
    for (const row of knowledgeConfigTable.datas.values())
      this.cfgAbilities.set(
        row.subId,
        new ManorPlayerAbility(row as ConstructorParameters<typeof ManorPlayerAbility>[0]),
      );
  }

  get alls(): ManorPlayerAbility[] {
    return [...this.cfgAbilities.values()];
  }
  get farms(): ManorPlayerAbility[] {
    return this.getByType(ManorPlayerAbilityType.Farm);
  }
  get animals(): ManorPlayerAbility[] {
    return this.getByType(ManorPlayerAbilityType.Animal);
  }
  /** @outside */
  get fabricate(): ManorPlayerAbility[] {
    return this.getByType(ManorPlayerAbilityType.Fabricate);
  }
  getByType(type: ManorPlayerAbilityType): ManorPlayerAbility[] {
    return this.alls.filter((ability) => ability.type === Number(type));
  }

  get(subId: number): ManorPlayerAbility | undefined {
    return this.cfgAbilities.get(subId);
  }

  /** The row of the highest level. */
  getMaxLvData(subId: number): KnowledgeLevel | undefined {
    return [...(knowledgeLvTitleConfigTable.getBySubId(subId)?.values() ?? [])].at(-1);
  }

  init(): void {
    hearPushes(this, {
      manage_hall_cmd: {
        S2C_KNOWLEDGE_INFO: ({ abilityInfo }) => {
          if (!abilityInfo) {
            log.info('S2C_KNOWLEDGE_INFO 协议返回数据错误');
            return;
          }
          this.take(abilityInfo);
          void this.showUIDialog(abilityInfo);
        },
      },
    });
  }

  refreshAbilityInfo(records: readonly AbilityRecord[]): void {
    this.abilityDatas = records;
    for (const record of records) this.take(record);
  }

  private take({ subId, level, exper }: AbilityRecord): void {
    const ability = this.get(subId);
    if (!ability) return;
    ability.lv = level;
    ability.exp = exper;
  }

  /** Uses books to raise a kind of knowledge. */
  async knowledgeLevel(subId: number, { id, cnt }: { id: number; cnt: number }): Promise<Result<AbilityInfo>> {
    const names = ['C2S_KNOWLEDGE_LEVEL', 'S2C_KNOWLEDGE_LEVEL'] as const;
    const fields = { subId, proId: id, count: cnt };
    const words = { silence: '网络请求超时,请重试', failure: FAILED };
    const read = await claim('manage_hall_cmd', names, fields, { 1: '需要的物品不足' }, words);
    if (!read.ok) return read;
    const { abilityInfo } = read.value;
    if (!abilityInfo) return err(FAILED);
    this.take(abilityInfo);
    return ok(abilityInfo);
  }

  /** Shows the new level, then the new title. */
  async showUIDialog({ subId, level, oldLv, reward }: AbilityInfo): Promise<void> {
    if (level > oldLv) await apc.KnowledgeLevelDialog?.showUI({ oldLv, subId });
    if (this.hasNewTitle({ subId, level, oldLv })) await apc.TitleUpgradeDialog?.showUI({ subId, level, reward });
  }

  hasNewTitle({ subId, level, oldLv }: Pick<AbilityInfo, 'subId' | 'level' | 'oldLv'>): boolean {
    const levels = knowledgeLvTitleConfigTable.getBySubId(subId);
    const [now, before] = [levels?.get(level)?.title, levels?.get(oldLv)?.title];
    return now !== undefined && before !== undefined && now > before;
  }
}
