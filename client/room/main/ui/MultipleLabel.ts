import { Component } from '#engine';

/** Part of a factor that flies to the multiple. Holds the multiple to show when the factor lands. */
export class MultipleLabel extends Component {
  multiple = 0;

  override onDisable(): void {
    this.multiple = 0;
  }
}
