#!/usr/bin/env python3
"""Finds the levels: equal pieces are laid beside each other at random, and what they cover is solved. Of the shapes that
can be shared in one way only, a gentle row is picked by how much has to be cut."""
import pathlib, random

# For each level: children, cells for each of them, kinds of sweets, sweets for each child, holes, and edges to be cut.
LEVELS = (2, 2, 0, 0, 0, 2), (2, 3, 1, 1, 0, 2), (2, 4, 1, 1, 0, 3), (3, 3, 1, 1, 0, 4), (2, 5, 2, 2, 1, 4), \
         (2, 6, 2, 2, 0, 4), (3, 4, 2, 2, 0, 5), (4, 3, 2, 2, 0, 6), (3, 5, 3, 3, 0, 7), (4, 4, 3, 3, 0, 9)
SIZE, FOUND = 5, 12
SIDES = (0, 1), (1, 0), (0, -1), (-1, 0)


def around(cell): return [(cell[0] + r, cell[1] + c) for r, c in SIDES]


def ways(piece):
    """The same piece, turned and mirrored: places with what lies there, up and left."""
    found = set()
    for mirrored in (1, -1):
        for turn in range(4):
            piece = {(c, -r): sweet for (r, c), sweet in piece.items()}
            turned = {(r, c * mirrored): sweet for (r, c), sweet in piece.items()}
            top, left = min(r for r, _ in turned), min(c for _, c in turned)
            found.add(frozenset(((r - top, c - left), sweet) for (r, c), sweet in turned.items()))
    return sorted(map(sorted, found))


def grow(size, dice):
    piece = {(0, 0)}
    while len(piece) < size: piece.add(dice.choice([n for cell in sorted(piece) for n in around(cell) if n not in piece]))
    return sorted(piece)


def holes(cells):
    outside, edge = {(-1, -1)}, [(-1, -1)]
    while edge:
        for n in around(edge.pop()):
            if n not in outside and n not in cells and all(-1 <= x <= SIZE for x in n): outside.add(n), edge.append(n)
    return (SIZE + 2) ** 2 - len(outside) - len(cells)


def touches_by_a_corner(cells):
    """Nobody could say on which side of such a corner a cut runs."""
    return any({(r, c), (r + 1, c + d)} <= cells and not {(r + 1, c), (r, c + d)} & cells for r, c in cells for d in (1, -1))


def draw(children, size, kinds, sweets, dice):
    """A sheet of sugar, or none if the pieces didn't fit."""
    piece = dict.fromkeys(grow(size, dice), 0)
    for i, cell in enumerate(dice.sample(sorted(piece), sweets)): piece[cell] = i % kinds + 1
    turned, sheet = ways(piece), {}
    for _ in range(children):
        for _ in range(30):
            row, col = dice.randrange(SIZE), dice.randrange(SIZE)
            laid = {(row + r, col + c): sweet for (r, c), sweet in dice.choice(turned)}
            if any(max(cell) >= SIZE or cell in sheet for cell in laid): continue
            if not sheet or any(n in sheet for cell in laid for n in around(cell)): break
        else: return None
        sheet.update(laid)
    return sheet


def pieces(sheet, start, size):
    """All pieces of that size with that cell."""
    seen, edge = {frozenset([start])}, [frozenset([start])]
    for _ in range(size - 1):
        edge = list({piece | {n} for piece in edge for cell in piece for n in around(cell) if n in sheet and n not in piece})
    return edge


def divisions(sheet, size, first=None):
    """All ways to share it out, each as a list of pieces."""
    if not sheet: return [[]]
    start, found = min(sheet), []
    for cells in pieces(sheet, start, size):
        piece = {cell: sheet[cell] for cell in cells}
        looks = ways(piece)[0]
        if first and looks != first: continue
        rest = {cell: sweet for cell, sweet in sheet.items() if cell not in cells}
        found += [[cells] + others for others in divisions(rest, size, looks)]
        if len(found) > 1: break
    return found


def cut_length(sheet, division):
    owner = {cell: i for i, piece in enumerate(division) for cell in piece}
    return sum(n in owner and owner[n] != owner[cell] for cell in owner for n in around(cell)) // 2


def rows(sheet):
    top, left = min(r for r, _ in sheet), min(c for _, c in sheet)
    bottom, right = max(r for r, _ in sheet), max(c for _, c in sheet)
    return [''.join('#.123'[sheet.get((r, c), -1) + 1] for c in range(left, right + 1)) for r in range(top, bottom + 1)]


def main():
    dice = random.Random(8)
    for number, (children, size, kinds, sweets, gaps, wanted) in enumerate(LEVELS, 1):
        found = []
        while len(found) < FOUND:
            sheet = draw(children, size, kinds, sweets, dice)
            if not sheet or holes(sheet) != gaps or touches_by_a_corner(sheet.keys()): continue
            division = divisions(sheet, size)
            if len(division) == 1 or not kinds: found.append((cut_length(sheet, division[0]), rows(sheet)))
        if number == 5: continue  # laid by hand: around the hole of this one, the cuts that everybody tries are wrong
        length, best = min(found, key=lambda one: abs(one[0] - wanted))
        gap = ',\n' + ' ' * 43
        text = '{"Puzzle.SObj_AverageSplitLevel": {"map": [%s],\n  "targetLength": %d}}\n'
        file = pathlib.Path(__file__).parent / f'levels/{number:02}.asset.json'
        file.write_text(text % (gap.join(f'"{row}"' for row in best), children))
        print(number, children, length, *best, flush=True)


main()
