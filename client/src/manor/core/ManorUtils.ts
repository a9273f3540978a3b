const LETTERS = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';

class ManorUtils {
  private names: readonly string[] = [];
  private turn = 0;

  /** Parts of farm names, each at least two characters long. */
  setManorNames(names: readonly string[]): void {
    this.names = names;
  }

  /** @outside */
  getManorNames(): readonly string[] {
    return this.names;
  }

  /** A random name made of two different parts. @outside */
  randNickName(): string | undefined {
    const { names } = this;
    if (names.length < 2) return names[0];
    const first = Math.floor(Math.random() * names.length);
    let second = Math.floor(Math.random() * (names.length - 1));
    if (second >= first) second++;
    const either = (): number => Math.floor(0.5 + Math.random());
    const letter = either() ? LETTERS[Math.floor(0.5 + (Math.random() / 2) * 100)] : '';
    return `${names[first]![either()]}${names[second]![either()]}${letter}${names[second]!.slice(-2)}`;
  }

  /** Returns another entry at each call. All lists share one counter. */
  randArray<T>(list: readonly T[]): T | undefined {
    this.turn = this.turn + 1 < list.length ? this.turn + 1 : 0;
    return list[this.turn];
  }
}

export const manorUtils = new ManorUtils();
