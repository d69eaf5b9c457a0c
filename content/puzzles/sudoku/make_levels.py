#!/usr/bin/env python3
"""Finds the levels: mixed boards on which the open lines can lie in one way only."""
import json, pathlib, random


def board(dice):
    """Rows change places within their band, columns within theirs, digits with each other."""
    def order(): return [band * 3 + i for band in range(3) for i in dice.sample(range(3), 3)]
    rows, columns, digits = order(), order(), dice.sample(range(1, 10), 9)
    return [[digits[(3 * r + r // 3 + c) % 9] for c in columns] for r in rows]


def ways(lines, opened, at=0, taken=frozenset()):
    """In how many ways the open lines can lie; a board is read line by line, along the way in which they slide."""
    if at == 9: return 1
    count = 0
    for slid in range(9 if at in opened else 1):
        marks = {mark for i, digit in enumerate(lines[at]) for j in [(i + slid) % 9]
                 for mark in (('across', j, digit), ('box', at // 3, j // 3, digit))}
        if not marks & taken: count += ways(lines, opened, at + 1, taken | marks)
    return count


def main():
    dice, folder = random.Random(30), pathlib.Path(__file__).parent / 'levels'
    for number in range(1, 11):
        rows, count = number <= 5, (number - 1) % 5 + 2
        far = [1, 8] if count == 2 else [1, 2, 7, 8] if count < 5 else range(1, 9)
        while True:
            solved = board(dice)
            opened = [2, 4] if count == 2 else sorted(dice.sample(range(9), count))
            lines = solved if rows else list(map(list, zip(*solved)))
            if ways(lines, opened) == 1: break
        slid = [dice.choice(far) if i in opened else 0 for i in range(9)]
        if count == 2: slid[2], slid[4] = 1, 8
        locks = [i not in opened for i in range(9)], [True] * 9
        gap = ',\n' + ' ' * 38
        (folder / f'{number:02}.asset.json').write_text(
            '{"Puzzle.SObj_SudokuLevel": {"map": [' + gap.join(f'"{"".join(map(str, row))}"' for row in solved) + '],\n'
            f'  "lockStateRow": {json.dumps(locks[not rows])},\n  "lockStateColume": {json.dumps(locks[rows])},\n'
            f'  "slid": {slid}}}}}\n')


main()
