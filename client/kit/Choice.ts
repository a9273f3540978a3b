import { Toggle, type TouchEvent } from '#engine';
import { withClick } from '../framework/audio/clicks.ts';

/** A toggle with a click sound, unless its handler plays its own. */
export class Choice extends Toggle {
  protected override tell(event: TouchEvent): void {
    withClick(event.touch, () => super.tell(event));
  }
}
