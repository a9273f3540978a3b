import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** How the guide treats the player's taps. */
export enum Force {
  /** Any tap goes on, and reaches what lies below it. */
  None,
  /** Only the target can be tapped; the guide does what the tap stands for. */
  Target,
  /** The target itself gets the tap. */
  Through,
}

/** @outside */
export enum GuidanceMode {
  Tap = 1,
  /** A film, where the host plays one. */
  Video,
  /** A tap on the target, or anywhere. */
  Anywhere,
}

export enum HandAction {
  Still = 1,
  Swipe,
}

/** A step of a guide. */
export class GuidConfigType extends rowType({
  id: column.number,
  /** Steps of the same guide. */
  guidGroup: column.number,
  guideDec: column.text,
  /** -1 after the last. */
  nextStep: column.number,
  /** What starts the guide: the kind of event and its code. */
  conditions: column.number,
  parameter: column.number,
  force: column.number,
  guidanceMode: column.number,
  targetbuiding: column.number,
  /** A screen, the way to a node below it, and which of that node's children is meant; 9999 the node itself. */
  targetRootName: column.text,
  targetPath: column.text,
  targetName: column.text,
  targetId: column.number,
  videoId: column.number,
  videoName: column.text,
  videoTxt: column.text,
  handActionType: column.number,
  /** From where to where the hand swipes. */
  sliderPos: [] as readonly (readonly [x: number, y: number])[],
  cheek: column.number,
  /** 1 a rectangular hole, otherwise a round one. */
  cheekType: column.number,
  cheekRadius: column.number,
  cheekWidth: column.number,
  cheekHeight: column.number,
  greyMatte: column.number,
  ifExplain: column.number,
  explainTxt: column.text,
  Explainseat: column.text,
}) {}
