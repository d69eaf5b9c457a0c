#!/usr/bin/env python3
"""Finds the fields that are drawn: ways at random, of which a gentle row is picked by how many strokes sow them all."""
import pathlib, random

LOOKS = '[["NeedOper", 0, "connect/bed"], ["Done", 0, "connect/bed"], ["Done", 2, "connect/stone"]]'


def around(cell): return [(cell[0] + r, cell[1] + c) for r, c in ((1, 0), (-1, 0), (0, 1), (0, -1))]


def draw(size, length, dice):
    while True:
        way = [(dice.randrange(size), dice.randrange(size))]
        while len(way) < length:
            free = [(r, c) for r, c in around(way[-1]) if 0 <= r < size and 0 <= c < size and (r, c) not in way]
            if not free: break
            way.append(dice.choice(free))
        if len(way) == length: return frozenset(way)


def strokes(beds, here=None, left=None):
    """In how many ways all are sown; forth and back are two."""
    if here is None: return sum(strokes(beds, bed, beds - {bed}) for bed in beds)
    return sum(strokes(beds, bed, left - {bed}) for bed in around(here) if bed in left) if left else 1


def is_whole(beds, size):
    """It reaches every row and column."""
    return all({bed[i] for bed in beds} == set(range(size)) for i in (0, 1))


def main():
    dice = random.Random(6)
    for number, size, beds, wanted in ((1, 3, 5, 2), (2, 4, 9, 4), (3, 5, 14, 4)):
        fields = (draw(size, beds, dice) for _ in range(2000))
        field = min((f for f in fields if is_whole(f, size)), key=lambda f: (abs(strokes(f) - wanted), sorted(f)))
        rows = [''.join('o' if (r, c) in field else dice.choice('12') for c in range(size)) for r in range(size)]
        indent = ',\n' + ' ' * 33
        text = '{"Puzzle.SObj_Connect": {"map": [%s],\n  "modeElements": %s}}\n'
        file = pathlib.Path(__file__).parent / f'levels/{number:02}.asset.json'
        file.write_text(text % (indent.join(f'"{row}"' for row in rows), LOOKS))
        print(file.name, strokes(field), *rows)


main()
