import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A sound of the farm. */
export class GameMusicConfigType extends rowType({
  musicId: column.number,
  /** File name with extension. */
  musicResources: column.text,
  /** Tells when it plays. */
  purpose: column.text,
}) {}
