#!/usr/bin/env python3
"""Finds the levels: solves yards at random, leaves out what is in nobody's way, and picks a gentle row."""
import json, pathlib, random

# For each level: rows and columns, the slides of its shortest solution, and how many baskets go both ways.
LEVELS = (4, 2, 0), (4, 3, 0), (4, 4, 1), (5, 5, 0), (5, 6, 0), (5, 7, 1), (6, 8, 0), (6, 9, 0), (6, 10, 0), (6, 12, 0)
SHAPES = {  # cells across and down, and whether it slides across and down
    'ladder': (2, 1, True, False), 'basket': (1, 1, True, True),
    'jars across': (2, 1, True, False), 'jars upright': (1, 2, False, True),
    'baskets across': (3, 1, True, False), 'baskets upright': (1, 3, False, True)}
MOST_STATES = 6000  # of a yard that is still gentle


def cells(shape, row, col): return frozenset((row + r, col + c) for c in range(SHAPES[shape][0]) for r in range(SHAPES[shape][1]))


def draw(size, free, dice):
    row = dice.randrange(size)
    blocks, taken = [('ladder', row, 0)], set(cells('ladder', row, 0))
    wanted = ['basket'] * free + dice.choices(list(SHAPES)[2:], (3, 4, 1, 2), k=size * 2)
    for shape in wanted:
        place = dice.randrange(size), dice.randrange(size)
        covered = cells(shape, *place)
        if covered & taken or max(map(max, covered)) >= size: continue
        if place[0] == row and not SHAPES[shape][3]: continue  # it would never let the ladder pass
        taken |= covered
        blocks.append((shape, *place))
    return blocks


def slides(size, blocks, most):
    """The least number that brings the ladder to the right edge; none, if it takes more."""
    shapes = [b[0] for b in blocks]
    covers = {(s, r, c): sum(1 << (y * size + x) for y, x in cells(s, r, c)) for s in set(shapes)
              for r in range(size - SHAPES[s][1] + 1) for c in range(size - SHAPES[s][0] + 1)}
    seen, edge = {tuple(b[1:] for b in blocks)}, [tuple(b[1:] for b in blocks)]
    for count in range(1, most + 1):
        following = []
        for places in edge:
            masks = [covers[s, *p] for s, p in zip(shapes, places)]
            taken = sum(masks)
            for i, (shape, (row, col)) in enumerate(zip(shapes, places)):
                for r, c in [(0, 1), (0, -1)] * SHAPES[shape][2] + [(1, 0), (-1, 0)] * SHAPES[shape][3]:
                    at = row + r, col + c
                    while (mask := covers.get((shape, *at))) and not mask & (taken - masks[i]):
                        state = places[:i] + (at,) + places[i + 1:]
                        if i == 0 and at[1] == size - 2: return count
                        if state not in seen: seen.add(state), following.append(state)
                        at = at[0] + r, at[1] + c
        edge = following
        if len(seen) > MOST_STATES: return None


def without_idle(size, blocks, count):
    for block in blocks[1:]:
        fewer = [b for b in blocks if b != block]
        if block[0] != 'basket' and slides(size, fewer, count) == count: blocks = fewer
    return blocks


def text(size, blocks):
    rows = [''.join('*' if (r, c) == (blocks[0][1], size - 2) else '.' for c in range(size)) for r in range(size)]
    looks = []
    for shape in dict.fromkeys(b[0] for b in blocks):
        wide, high = SHAPES[shape][:2]
        looks.append([shape, f'moveout/{shape.replace(" ", "-")}', [[x, 0] for x in range(1, wide)] + [[0, -y] for y in range(1, high)]])
    infos = []
    for shape, row, col in blocks:
        info = {'itemName': shape, 'row': row + 1, 'col': col + 1}
        if shape == 'ladder': info['isTarget'] = True
        if not SHAPES[shape][2]: info['canMoveHor'] = False
        if not SHAPES[shape][3]: info['canMoveVer'] = False
        infos.append(json.dumps(info))
    row_gap, gap = ',\n' + ' ' * 38, ',\n    '
    return ('{"Puzzle.SObj_MoveOutLevel": {"map": [' + row_gap.join(f'"{row}"' for row in rows) + '],\n'
            '  "exitSlotSprite": "moveout/exit", "exitItemSprite": "moveout/persimmons",\n'
            '  "configs": [\n    ' + gap.join(map(json.dumps, looks)) + '],\n'
            '  "itemInfos": [\n    ' + gap.join(infos) + ']}}\n')


def main():
    dice, folder = random.Random(5), pathlib.Path(__file__).parent / 'levels'
    found = {level: [] for level in LEVELS}
    for size, free in dict.fromkeys((size, free) for size, _, free in LEVELS):
        wanted = [level for level in LEVELS if level[::2] == (size, free)]
        while any(len(found[level]) < 6 for level in wanted):
            blocks = draw(size, free, dice)
            level = size, slides(size, blocks, 12), free
            if level in found and len(found[level]) < 6: found[level].append(without_idle(size, blocks, level[1]))
    for number, level in enumerate(LEVELS, 1):
        best = min(found[level], key=len)
        (folder / f'{number:02}.asset.json').write_text(text(level[0], best))
        print(number, level[1], best)


main()
