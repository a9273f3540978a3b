// The three leaderboards: what they count, and the scores of their bots on a given day.

import { RankBoard } from '#protocol/numbers.ts';
import type { RankFigures } from '#protocol/webApi.ts';
import type { Player } from '../player.ts';
import { presentTitle } from '../seasons/index.ts';
import { type Grade, rise } from '../tables/grades.ts';
import { standingOf } from '../tables/titles.ts';
import { chanceOf, PEOPLE } from './people.ts';

interface Rule {
  /** A bot's score. `strength`: 0 to 1. `passed`: the share of the season that is over. */
  regular(strength: number, passed: number): RankFigures;
  player(player: Player): RankFigures;
  /** The values to sort by, most important first; more is better. */
  worth(figures: never): number[];
}

/** Number of stars → grade. */
const GRADES: Grade[] = [{ grade: 1, subGrade: 2, star: 0 }];
function gradeAfter(stars: number): Grade {
  while (GRADES.length <= Math.ceil(stars)) GRADES.push(rise(GRADES.at(-1)!, 1));
  return GRADES[Math.ceil(stars)]!;
}

const figuresOf = ({ grade, subGrade, star }: Grade) => ({ grade, subgrade: subGrade, star });

export const RULES: Record<RankBoard, Rule> = {
  [RankBoard.Beans]: {
    regular: (strength) => ({ chip: Math.round(10 ** (5.1 + 3.3 * strength ** 1.6)) }),
    player: (player) => ({ chip: player.data('purse').beans }),
    worth: ({ chip }: { chip: number }) => [chip],
  },
  [RankBoard.Grades]: {
    regular: (strength, passed) => figuresOf(gradeAfter(8 + 240 * strength ** 2 * (0.6 + 0.4 * passed))),
    player: (player) => figuresOf(player.data('career')),
    worth: ({ grade, subgrade, star }: ReturnType<typeof figuresOf>) => [grade, -subgrade, star],
  },
  [RankBoard.Titles]: {
    regular(strength, passed) {
      const { level, imprint } = standingOf(Math.round(6 + 246 * strength ** 1.4 * (0.45 + 0.55 * passed)));
      return { titlelevel: level, titleimprint: imprint };
    },
    player(player) {
      const { level, imprint } = presentTitle(player);
      return { titlelevel: level, titleimprint: imprint };
    },
    worth: ({ titlelevel, titleimprint }: { titlelevel: number; titleimprint: number }) => [titlelevel, titleimprint],
  },
};

/**
 * How far a bot's form on this day is above or below its average: a slow wave, about as large as the distance between two
 * places.
 */
function mood(person: number, board: RankBoard, day: number): number {
  const wave = (number: number, length: number): number =>
    Math.sin(2 * Math.PI * (day / length + chanceOf(person, board, number)));
  return (wave(3, 11) + wave(4, 29)) / PEOPLE;
}

/** From 0 to 1. Each bot stays near its own place on each board. */
export function strengthOf(person: number, board: RankBoard, day: number): number {
  const places = ORDER[board];
  return Math.min(1, Math.max(0, (places[person]! + 0.5) / PEOPLE + mood(person, board, day)));
}

const order = (board: RankBoard): number[] => {
  const people = Array.from({ length: PEOPLE }, (_, person) => person);
  const sorted = people.toSorted((a, b) => chanceOf(a, board, 9) - chanceOf(b, board, 9));
  const places: number[] = [];
  sorted.forEach((person, place) => (places[person] = place));
  return places;
};
const ORDER = { [RankBoard.Beans]: order(1), [RankBoard.Grades]: order(2), [RankBoard.Titles]: order(3) };
