import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A video that teaches a step of the farm. */
export class VideoDesConfigType extends rowType({
  videoId: column.number,
  title: column.text,
  /** Its third part is the name of the clip. */
  videoFile: column.text,
}) {}
