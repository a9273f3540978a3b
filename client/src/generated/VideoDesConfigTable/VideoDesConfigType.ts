import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A video lesson about the farm. */
export class VideoDesConfigType extends rowType({
  videoId: column.number,
  title: column.text,
  /** The third part is the name of the video. */
  videoFile: column.text,
}) {}
