// The grades of ranked games: a win brings a star, stars fill a sub-grade, and sub-grade 1 is the highest of its grade.

export interface Grade {
  /** 1 to 8. The two highest, the king grades, count stars without limit. */
  grade: number;
  subGrade: number;
  star: number;
}

const SUB_GRADES = [2, 3, 4, 5, 7, 7];
const STARS = [3, 3, 3, 4, 5, 5];
const KING = 7;
const GREAT_KING = 8;
/** Stars that turn a king into a great king. */
const GREAT = 50;

const starsOf = (grade: number): number => STARS[grade - 1]!;

/** The king grade for this number of stars. */
const king = (star: number): Grade => ({ grade: star >= GREAT ? GREAT_KING : KING, subGrade: 0, star });

export function rise({ grade, subGrade, star }: Grade, stars: number): Grade {
  if (grade >= KING) return king(star + stars);
  const over = star + stars - starsOf(grade);
  if (over <= 0) return { grade, subGrade, star: star + stars };
  if (subGrade > 1) return { grade, subGrade: subGrade - 1, star: over };
  return grade + 1 === KING ? king(over) : { grade: grade + 1, subGrade: SUB_GRADES[grade]!, star: over };
}

export function sink({ grade, subGrade, star }: Grade, stars: number): Grade {
  const left = star - stars;
  if (left >= 0) return grade >= KING ? king(left) : { grade, subGrade, star: left };
  if (grade >= KING) return { grade: KING - 1, subGrade: 1, star: starsOf(KING - 1) + left };
  if (subGrade < SUB_GRADES[grade - 1]!) return { grade, subGrade: subGrade + 1, star: starsOf(grade) + left };
  return grade === 1
    ? { grade, subGrade, star: 0 }
    : { grade: grade - 1, subGrade: 1, star: starsOf(grade - 1) + left };
}
