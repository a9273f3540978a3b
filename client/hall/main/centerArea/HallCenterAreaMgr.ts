import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { type CenterButton, HallCenterAreaCfg, HallCenterBtnType } from './HallCenterAreaCfg.ts';

const { wild, wildbig } = HallCenterBtnType;

/** The wild mode has a larger picture when the button below it is missing. */
const sizeOfWild = (): HallCenterBtnType => (SwitchControl.continueBombOpen === 1 ? wild : wildbig);

/** Arranges the mode buttons. The order is kept while the program runs. */
export class HallCenterAreaMgr {
  readonly cfg = new HallCenterAreaCfg();
  readonly mainBtnSize = { width: 326, height: 416 };

  get btnOrder(): readonly HallCenterBtnType[] {
    return this.cfg.btnOrder;
  }

  /** Moves the promoted modes to the front. */
  setMain(pushed: readonly number[]): void {
    this.cfg.btnOrder = this.btnOrder.map((type) => (type === wildbig ? wild : type));
    const { btnMainPushCfg, btnItemInfoCfg } = this.cfg;
    for (const push of [...pushed].reverse()) {
      const type = btnMainPushCfg[push];
      if (!type || !this.btnOrder.includes(type)) continue;
      this.cfg.btnOrder = [type, ...this.btnOrder.filter((other) => other !== type)];
    }
    this.btnOrder.forEach((type, index) => (btnItemInfoCfg[type].posIndex = index));
    this.cfg.btnOrder = this.btnOrder.map((type) => (type === wild ? sizeOfWild() : type));
  }

  getBtnInfoTypeFormBtnType(type: HallCenterBtnType): CenterButton | undefined {
    return this.cfg.btnItemInfoCfg[type];
  }

  /** @outside */
  getPosIndexFromBtnType(type: HallCenterBtnType): number {
    return this.getBtnInfoTypeFormBtnType(type)?.posIndex ?? 0;
  }

  /** @outside */
  getGamePlayToBtnType(pattern: number): HallCenterBtnType {
    return this.cfg.gamePlayToBtnType[pattern] ?? HallCenterBtnType.classics;
  }

  /** @outside */
  setSpecialInfo(): void {}
}
