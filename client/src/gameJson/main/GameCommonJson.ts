import { DataBox } from '../../../framework/storage/data-box.ts';

/** Settings that the operators can change without a new build. */
export class GameCommonJson extends DataBox {
  constructor(json: object) {
    super(json, 'json-obj');
  }

  /** Keys: `chatCfg`, `luckyTurn`, `freeFuQuan`. */
  getData(key: string): any {
    return this.get(key);
  }
}
