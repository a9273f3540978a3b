import { apc } from '#client/framework/apc.ts';
import { val } from '#client/framework/reactive/react-index.ts';

declare global {
  interface ApcMembers {
    ManorOrder: typeof ManorOrder;
    OrderTagQuality: typeof OrderTagQuality;
  }
}

export enum OrderTagQuality {
  Green = 1,
  Blue,
  Purple,
  Orange,
}

/** A single order. @outside */
export class ManorOrder {
  readonly id = val(-1);
  readonly status = val(0);
}

apc.defineVar('ManorOrder', ManorOrder);
apc.defineVar('OrderTagQuality', OrderTagQuality);
