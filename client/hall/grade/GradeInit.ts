import { bindOptional, instantiate, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { logger } from '#engine/log.ts';

const log = logger('lobby');

type Standing = { grade: number };

const own = R['hall-assets'].grade.prefab;
/** By grade, from 1. */
const BADGES: readonly AssetRoute<Prefab>[] = [
  own['grade1-qt'],
  own['grade2-by'],
  own['grade3-hj'],
  own['grade4-bj'],
  own['grade5-zs'],
  own['grade6-xy'],
  own['grade7-wz'],
  own['grade8-rywz'],
];
/** Delay between two attempts. */
const RETRY_MS = 500;

/** Loads and shows the badge of a grade. @outside */
export class GradeInit extends XComponent {
  @bindOptional(Node) grade_parent: Node | null = null;
  gradeIsloading = false;

  private get place(): Node {
    return this.grade_parent ?? this.node;
  }

  /** Shows the badge. Does nothing if one is already shown or loading. */
  async initGrade({ grade }: Standing): Promise<void> {
    if (this.gradeIsloading || this.place.children.length > 0) {
      log.info('段位已加载或正在加载中');
      return;
    }
    const route = BADGES[grade - 1];
    if (!route) {
      log.warn('缺少段位预制体,initGrade');
      return;
    }
    this.gradeIsloading = true;
    let prefab: Prefab | undefined;
    while (!prefab && this.isValid) {
      prefab = (await this.retainer.load(route)).value;
      await sleep(RETRY_MS);
    }
    this.gradeIsloading = false;
    if (prefab && this.isValid) this.place.addChild(instantiate(prefab));
  }

  async recoverInitGrade({ grade }: Standing): Promise<Node | null> {
    const prefab = await this.load(grade, 'recoverInitGrade');
    return prefab ? instantiate(prefab) : null;
  }

  async preloadGrade(grade: number): Promise<void> {
    const prefab = await this.load(grade, 'preloadGrade');
    if (prefab) ModData.HallGradePre = prefab;
  }

  private async load(grade: number, step: string): Promise<Prefab | null> {
    const route = BADGES[grade - 1];
    if (!route) log.warn(`缺少段位预制体,${step}`);
    return route ? ((await this.retainer.load(route)).value ?? null) : null;
  }

  addParent(badge: Node | null): void {
    if (badge?.isValid) this.place.addChild(badge);
  }

  async removeParent(standing: Standing): Promise<void> {
    ModData.HallGradeNode = await this.recoverInitGrade(standing);
  }
}
