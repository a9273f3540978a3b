import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import type { RoomTopInfoView } from './RoomTopInfoView.ts';

export class RoomTopInfoHelper extends RoomHelperBaseMod<RoomTopInfoView> {}
