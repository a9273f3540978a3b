import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Which taps a guide step accepts. */
export enum Force {
  /** Any tap continues the guide, and also reaches the screen below. */
  None,
  /** Only taps on the target. The guide itself performs the action. */
  Target,
  /** Only taps on the target, which receives them. */
  Through,
}

/** @outside */
export enum GuidanceMode {
  Tap = 1,
  /** Plays a video, if the host can. */
  Video,
  /** Accepts a tap on the target or anywhere else. */
  Anywhere,
}

export enum HandAction {
  Still = 1,
  Swipe,
}

/** A step of a guide. */
export class GuidConfigType extends rowType({
  id: column.number,
  /** Id of the guide that the step belongs to. */
  guidGroup: column.number,
  guideDec: column.text,
  /** -1 for the last step. */
  nextStep: column.number,
  /** The event that starts the guide, and its code. */
  conditions: column.number,
  parameter: column.number,
  force: column.number,
  guidanceMode: column.number,
  targetbuiding: column.number,
  /** The target: a screen, the path to a node in it, and the index of one of its children; 9999: the node itself. */
  targetRootName: column.text,
  targetPath: column.text,
  targetName: column.text,
  targetId: column.number,
  videoId: column.number,
  videoName: column.text,
  videoTxt: column.text,
  handActionType: column.number,
  /** Start and end of the swipe that the hand shows. */
  sliderPos: [] as readonly (readonly [x: number, y: number])[],
  cheek: column.number,
  /** Shape of the hole around the target: 1: rectangular, otherwise round. */
  cheekType: column.number,
  cheekRadius: column.number,
  cheekWidth: column.number,
  cheekHeight: column.number,
  greyMatte: column.number,
  ifExplain: column.number,
  explainTxt: column.text,
  Explainseat: column.text,
}) {}
