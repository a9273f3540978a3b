import { apc } from '#client/framework/apc.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { ManorFeedMill } from './ManorFeedMill.ts';

declare global {
  interface ApcMembers {
    ManorFactoryMill: typeof ManorFactoryMill;
  }
}

type Pos = Parameters<ManorFeedMill['get']>[0];

/** Feed mills only, without the other factories. Knows the mills that were asked about. @outside */
export class ManorFactoryMill {
  private readonly mills = new ManorFeedMill();

  getFeedMillInfo(pos: Pos) {
    return this.mills.getFeedMillInfo(BuildingID.FeedFactory, pos);
  }
  addTask(productId: number, pos: Pos) {
    return this.mills.addTask(BuildingID.FeedFactory, pos, productId);
  }
  openProducBox(pos: Pos) {
    return this.mills.openProducBox(BuildingID.FeedFactory, pos);
  }
  speedUpProduction(pos: Pos) {
    return this.mills.speedUpProduction(BuildingID.FeedFactory, pos);
  }
  /** @outside */
  removeByFeedQueue(pos: Pos, posIndex: number) {
    return this.mills.harvest(BuildingID.FeedFactory, pos, posIndex);
  }
  get(pos: Pos) {
    return this.mills.get(pos);
  }
  stopTimeWork(): void {
    this.mills.stopTimeWork();
  }
}

apc.defineVar('ManorFactoryMill', ManorFactoryMill);
