import { DataBox } from '../../../framework/storage/data-box.ts';

/** The settings that the operators change without a new build. */
export class GameCommonJson extends DataBox {
  constructor(json: object) {
    super(json, 'json-obj');
  }

  /** `chatCfg`, `luckyTurn` or `freeFuQuan`. */
  getData(key: string): any {
    return this.get(key);
  }
}
