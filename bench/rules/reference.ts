// A second implementation of how plays are valued, to test the rules against. It is simple and slow and shares no code with
// them: plays without wild cards are looked up by their shape, wild cards are tried one by one.

export type Game = 'classic' | 'fourPlayers' | 'continuousBomb' | 'wild';

const figureOf = (card: number): number => (card >= 170 ? 17 : Math.floor(card / 10));
const isJoker = (card: number): boolean => card >= 160;
const worth = (type: number, count: number, figure: number, made = 4): number =>
  type * 1_000_000 + count * 10_000 + figure * 10 + made;

const tally = (cards: readonly number[]): Map<number, number> => {
  const counts = new Map<number, number>();
  for (const figure of cards.map(figureOf).sort((a, b) => a - b)) counts.set(figure, (counts.get(figure) ?? 0) + 1);
  return counts;
};

/** Group sizes, largest first → the kind of play. */
const SHAPES: Record<string, number> = {
  '1': 1,
  '2': 2,
  '3': 3,
  '3,1': 4,
  '3,2': 5,
  '4': 41,
  '4,2': 8,
  '4,1,1': 8,
  '4,4': 9,
  '4,2,2': 9,
};

/** The lowest figure of a run of equal groups up to the ace. Groups are written as letters: 33 44 55 is "ccddee". */
function runStart(cards: readonly number[], size: number, least: number): number {
  const letter = (figure: number): string => String.fromCharCode(96 + figure);
  const ladder = Array.from({ length: 12 }, (_, i) => letter(i + 3).repeat(size)).join('');
  const figures = cards.map(figureOf).sort((a, b) => a - b);
  const isRun = cards.length >= least * size && ladder.includes(figures.map(letter).join(''));
  return isRun && cards.length % size === 0 && figures[0] === figures[size - 1] ? figures[0]! : 0;
}

const RUNS = [
  [21, 1, 5],
  [22, 2, 3],
  [23, 3, 2],
] as const;

const runValue = (cards: readonly number[]): number => {
  for (const [type, size, least] of RUNS) {
    const start = runStart(cards, size, least);
    if (start) return worth(type, cards.length / size, start);
  }
  return 0;
};

/** Whether there are trios from one figure on, up to `top`, whose other cards pass the test. */
const hasPlane = (
  cards: readonly number[],
  trios: number,
  top: number,
  areWings: (counts: number[]) => boolean,
): boolean =>
  [...tally(cards).keys()].some((start) => {
    const left = tally(cards);
    for (let figure = start; figure < start + trios; figure++) left.set(figure, (left.get(figure) ?? 0) - 3);
    return start + trios - 1 <= top && [...left.values()].every((count) => count >= 0) && areWings([...left.values()]);
  });

/**
 * The figure of a plane with wings. Neighbouring trios among the wings count as part of the run: 444 555 with 3333 has the
 * figure 3.
 */
function planeFigure(cards: readonly number[], trios: number): number {
  const counts = tally(cards);
  const steps = [...counts.keys()].filter((figure) => counts.get(figure)! >= 3 && (counts.get(figure + 1) ?? 0) >= 3);
  return steps.reverse().slice(0, trios).at(-1)!;
}

function classic(cards: readonly number[]): number {
  const counts = tally(cards);
  const sizes = [...counts.values()].sort((a, b) => b - a);
  const jokers = cards.filter(isJoker).length;
  if (cards.length === 2 && counts.has(16) && counts.has(17)) return worth(51, 1, 0);
  const type = SHAPES[sizes.join()];
  const bodyIsJokers = (counts.get(16) ?? 0) === sizes[0] || (counts.get(17) ?? 0) === sizes[0];
  if (type && (type === 1 || !bodyIsJokers)) {
    const figures = [...counts.keys()].filter((figure) => counts.get(figure) === sizes[0]);
    return jokers > 3 ? 0 : worth(type, 1, figures.at(-1)!);
  }
  const run = runValue(cards);
  if (run) return run;
  const five = cards.length / 5;
  if (five >= 2 && Number.isInteger(five) && hasPlane(cards, five, 15, (left) => left.every((n) => n % 2 === 0)))
    return worth(25, five, planeFigure(cards, five));
  const four = cards.length / 4;
  if (four >= 2 && Number.isInteger(four) && hasPlane(cards, four, 14, () => true))
    return worth(24, four, planeFigure(cards, four));
  return 0;
}

function fourPlayers(cards: readonly number[]): number {
  const counts = tally(cards);
  const sizes = [...counts.values()].sort((a, b) => b - a);
  if (cards.length === 4 && counts.get(16) === 2 && counts.get(17) === 2) return worth(51, 1, 0);
  const figure = [...counts.keys()].find((one) => counts.get(one) === sizes[0])!;
  if (sizes.length === 1 && cards.length >= 4) return worth(41, cards.length, figure);
  const type = { '1': 1, '2': 2, '3': 3, '3,2': 5 }[sizes.join()];
  if (type) return worth(type, 1, figure);
  const run = runValue(cards);
  if (run) return run;
  const trios = [...counts.keys()].filter((one) => counts.get(one)! % 2 === 1);
  const isPlane =
    cards.length === trios.length * 5 &&
    trios.length >= 2 &&
    trios.every((one, i) => one <= 14 && one === trios[0]! + i && counts.get(one)! >= 3);
  return isPlane
    ? worth(
        25,
        trios.length,
        [...counts.keys()].find((one) => counts.get(one)! >= 3)!,
      )
    : 0;
}

function continuousBomb(cards: readonly number[]): number {
  const little = cards.filter((card) => card >= 160 && card < 170).length;
  if (cards.length > 1 && cards.every(isJoker)) {
    const types = [0, 0, 51, 71, 91, 111, 131, 141, 151];
    return worth(types[cards.length]!, cards.length - little, little);
  }
  const start = runStart(cards, 4, 2);
  if (start) return worth([0, 41, 61, 81, 101, 121][cards.length / 4]!, cards.length / 4, start);
  return classic(cards);
}

/** Tries wild cards where a play lacks cards, as the table says for each kind of play. */
function wild(cards: readonly number[], wanted: number, [sky = 0, floor = 0]: readonly number[]): number {
  const isWild = (card: number): boolean => [sky, floor].includes(figureOf(card));
  const natural = cards.filter((card) => !isWild(card));
  const counts = tally(natural);
  const figures = [...counts.keys()];
  const pool = cards.length - natural.length;
  const kinds = new Set(cards.filter(isWild).map(figureOf));
  const bigWild = Math.max(0, ...kinds);
  const made = pool > 0 ? 1 : 4;
  const jokers = natural.filter(isJoker).length;
  const n = cards.length;
  const has = (figure: number): number => counts.get(figure) ?? 0;

  const isBombLength = floor > 0 ? n >= 4 && n <= 12 : n === 4;
  if (isBombLength && figures.length <= 1 && jokers === 0) {
    const kind = figures.length > 0 ? made : kinds.size === 1 ? 3 : 2;
    return worth(41, floor > 0 ? n : 1, figures[0] ?? bigWild, kind);
  }
  if (n === 2 && jokers === 2) return worth(51, 1, 0);

  const readings: [type: number, figure: () => number][] = [
    [1, () => (n === 1 ? figureOf(cards[0]!) : -1)],
    [8, () => (n === 6 && figures.length > 1 ? highest(4, () => true) : -1)],
    [9, () => (n === 8 && figures.length > 1 && jokers === 0 ? highest(4, pairsUp) : -1)],
    [2, () => (n === 2 ? alike() : -1)],
    [3, () => (n === 3 ? alike() : -1)],
    [4, () => (n === 4 && jokers < 2 ? highest(3, () => true) : -1)],
    [5, trioWithPair],
    [21, () => (n >= 5 && n <= 12 ? run(1) : -1)],
    [22, () => (n >= 6 ? run(2) : -1)],
    [23, () => (n >= 6 ? run(3) : -1)],
    [24, planeWithSingles],
    [25, planeWithPairs],
  ];
  const counted = (type: number): number => (type < 21 ? 1 : n / [1, 2, 3, 4, 5][type - 21]!);
  for (const [type, figure] of readings) {
    if (wanted !== 0 && wanted !== type) continue;
    const found = figure();
    if (found >= 0) return worth(type, counted(type), found, made);
  }
  return 0;

  function alike(): number {
    if (jokers > 0 || figures.length > 1 || (figures.length === 0 && kinds.size > 1)) return -1;
    return figures[0] ?? bigWild;
  }

  /** Whether all remaining cards form pairs, with the help of the spare wild cards. */
  function pairsUp(left: Map<number, number>, spare: number): boolean {
    return [...left.values()].filter((count) => count % 2 === 1).length <= spare;
  }

  function highest(size: number, areWings: (left: Map<number, number>, spare: number) => boolean): number {
    for (let figure = 15; figure >= 3; figure--) {
      if (has(figure) === 0 && figure !== bigWild) continue;
      const spare = pool - Math.max(0, size - has(figure));
      const left = new Map(counts).set(figure, Math.max(0, has(figure) - size));
      if (spare >= 0 && areWings(left, spare)) return figure;
    }
    return -1;
  }

  function trioWithPair(): number {
    if (n !== 5 || jokers > 0 || figures.length === 0 || figures.length > 2) return -1;
    if (figures.length === 1) {
      if (floor > 0) return -1;
      return has(figures[0]!) > 2 ? figures[0]! : Math.max(figures[0]!, bigWild);
    }
    const [low, high] = figures as [number, number];
    if (pool === 0 && Math.abs(has(low) - has(high)) !== 1) return -1;
    return has(low) > has(high) ? low : high;
  }

  function run(size: number): number {
    if (n % size !== 0 || (figures.length === 1 && pool > 0)) return -1;
    for (let start = 14; start >= 3; start--) {
      let spare = pool;
      const end = start + n / size - 1;
      for (let figure = start; figure <= end; figure++) spare -= size - has(figure);
      const isInside = figures.every((figure) => figure >= start && figure <= end && has(figure) <= size);
      if (end <= 14 && isInside && spare === 0) return start;
    }
    return -1;
  }

  /** Puts down trios from a figure up to the ace, or up to a forbidden one, and then below it. */
  function layTrios(
    start: number,
    trios: number,
    isBarred: (figure: number) => boolean,
  ): [number, Map<number, number>, number] {
    const left = new Map(counts);
    const run = [start];
    while (run.length < trios && run.at(-1)! < 14 && !isBarred(run.at(-1)! + 1)) run.push(run.at(-1)! + 1);
    while (run.length < trios) run.unshift(run[0]! - 1);
    const taken = run.map((figure) => Math.min(3, has(figure)));
    run.forEach((figure, i) => left.set(figure, has(figure) - taken[i]!));
    return [run[0]!, left, pool - taken.reduce((sum, count) => sum + 3 - count, 0)];
  }

  function planeWithSingles(): number {
    const trios = n / 4;
    if (trios < 2 || !Number.isInteger(trios) || figures.length < 2) return -1;
    if (figures[0]! >= 15) {
      const isPlane =
        trios === 2 && kinds.size === 2 && pool === 6 && cards.filter((c) => figureOf(c) === sky).length === 3;
      return isPlane && Math.abs(sky - floor) === 1 && bigWild < 15 ? Math.min(sky, floor) : -1;
    }
    const starts = figures.filter((figure) => figure < 15);
    if (pool === 0)
      return starts.find((start) => start + trios <= 15 && layTrios(start, trios, () => false)[2] === 0) ?? -1;
    const found = starts.map((start) => layTrios(start, trios, () => false)).filter(([, , spare]) => spare >= 0);
    return found.at(-1)?.[0] ?? -1;
  }

  function planeWithPairs(): number {
    const trios = n / 5;
    if (trios < 2 || !Number.isInteger(trios) || figures.length < 2 || jokers > 0) return -1;
    if (pool === 0) {
      const run = figures.filter((figure) => has(figure) === 3);
      const isRun = run.length === trios && run.at(-1)! - run[0]! === trios - 1 && run.at(-1)! < 15;
      return isRun && figures.every((figure) => has(figure) === 2 || has(figure) === 3) ? run[0]! : -1;
    }
    const starts = figures.filter((figure) => figure < 15 && has(figure) !== 4);
    const found = starts.map((start) => layTrios(start, trios, (figure) => has(figure) === 4));
    return found.filter(([low, left, spare]) => low >= 3 && spare >= 0 && pairsUp(left, spare)).at(-1)?.[0] ?? -1;
  }
}

/** The value that the rules must give. The wanted type and the wild figures only matter in games with wild cards. */
export function reference(
  game: Game,
  cards: readonly number[],
  wanted = 0,
  wildFigures: readonly number[] = [],
): number {
  if (game === 'wild') return wild(cards, wanted, wildFigures);
  return { classic, fourPlayers, continuousBomb }[game](cards);
}
