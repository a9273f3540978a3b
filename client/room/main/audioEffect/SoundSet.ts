import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { audioSwitch } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    SoundSet: typeof SoundSet;
  }
}

/** One button for music and sounds. */
export class SoundSet extends XComponent {
  @bind(Node) nd_on!: Node;
  @bind(Node) nd_off!: Node;
  isoff = false;

  override start(): void {
    this.show(!audioSwitch.getMusicIsOpen);
  }

  /** @outside */
  setSoundSprite(isOff: boolean): void {
    this.show(isOff);
    events.emit('MusicSwitch', !isOff);
    events.emit('SoundSwitch', !isOff);
  }

  private show(isOff: boolean): void {
    this.isoff = isOff;
    this.nd_on.active = !isOff;
    this.nd_off.active = isOff;
  }
}

apc.defineVar('SoundSet', SoundSet);
