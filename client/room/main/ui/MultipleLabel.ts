import { Component } from '#engine';

/** Rides on a factor that flies to the multiple: what the multiple is once it lands. */
export class MultipleLabel extends Component {
  multiple = 0;

  override onDisable(): void {
    this.multiple = 0;
  }
}
