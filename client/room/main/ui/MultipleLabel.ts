import { Component } from '#engine';

/** Belongs to a factor that flies to the multiple: the multiple after the factor has landed. */
export class MultipleLabel extends Component {
  multiple = 0;

  override onDisable(): void {
    this.multiple = 0;
  }
}
