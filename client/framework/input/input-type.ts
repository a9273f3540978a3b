export enum InputType {
  Mouse = 0,
  Touch = 1,
  Keyboard = 2,
  Gamepad = 3,
  Acceleration = 4,
  Other = 5,
}
