"""Digits on paper tiles, each in a colour of its own: loose ones, ones that lie flat, and ones that are sewn down."""
from paper import *

TONES = '#cf5248', '#d97f2e', '#b8922a', '#5f9a48', '#35897c', '#3f7fb8', '#5a62b4', '#8c57aa', '#bd5384'
DIGITS = ('-9,-11! 2,-20! 2,20!', '-12,-11 0,-20 12,-10 3,5 -12,20! 13,20!', '-11,-15 1,-20 11,-11 0,-2! 13,9 0,20 -12,13',
          '6,20! 6,-20! -13,9! 14,9!', '11,-20! -9,-20! -11,-3! 3,-6 13,7 1,20 -12,14', '9,-19 -8,-5 -12,9 0,20 12,8 0,-3 -11,7',
          '-12,-20! 12,-20! -3,20!', '0,-2 -10,-11 0,-20 10,-11 0,-2 -12,9 0,20 12,9 0,-2', '-9,19 8,5 12,-9 0,-20 -12,-8 0,3 11,-7')
VIEW = -34, -34, 34, 34


def tiles():
    for i, (tone, digit) in enumerate(zip(TONES, DIGITS), 1):
        Picture().paper(box(-29, -31, 57, 57, 11), tone, 4, 2).line(digit, '#fff8e8', 7).save(f'sudoku/loose-{i}', view=VIEW)
        Picture().flat(box(-34, -34, 68, 68, 5), light(tone, .12)).line(digit, '#fff8e8', 7).save(f'sudoku/flat-{i}', view=VIEW)
        p = Picture().flat(box(-34, -34, 68, 68, 5), light(tone, .45)).line(digit, dark(tone, .25), 7)
        for at in (-21, -7, 7, 21):
            for side in (-28, 28): p.line([(at - 4, side), (at + 4, side)], '#fff8e8', 3).line([(side, at - 4), (side, at + 4)], '#fff8e8', 3)
        p.save(f'sudoku/sewn-{i}', view=VIEW)


def board():
    p = Picture().paper(box(-336, -336, 672, 672, 14), '#b98e63', 5, 2)
    for row in range(3):
        for col in range(3): p.flat(box(col * 216 - 323, row * 216 - 323, 214, 214, 7), ('#f2e0bd', '#dfc497')[(row + col) % 2])
    p.save('sudoku/board')


def arrow():
    p = Picture().paper(cut('-34,-24! 8,-24! 34,0! 8,24! -34,24!'), '#e08a3c', 4, 2)
    p.line([(-8, -10, 1), (4, 0, 1), (-8, 10, 1)], '#fff8e8', 6).save('sudoku/arrow')


ORDER = 5, 2, 4, 1, 6, 3, 8, 9, 7  # mixed, or people would believe that it has to be sorted


def square(kind, slid=0, down=False):
    """A box whose middle line may lie beside its place."""
    p = Picture().paper(box(-110, -110, 220, 220, 8), '#f2e0bd', 4, 2)
    for i in range(9):
        x, y = (i % 3 - 1) * 72, (i // 3 - 1) * 72
        moved = (x if down else y) == 0
        p.add(drawn[f'sudoku/{"loose" if moved and slid else kind}-{ORDER[i]}'], x + (slid if moved and not down else 0), y + (slid if moved and down else 0))
    return p


def wanted():
    """Three boards, on which a row, a column and a box have each digit once."""
    p = Picture()
    for x, is_lit in ((-306, lambda row, col: row == 4), (0, lambda row, col: col == 4), (306, lambda row, col: row // 3 == col // 3 == 1)):
        p.paper(box(x - 141, -141, 282, 282, 9), '#b98e63', 4, 2)
        for row in range(9):
            for col in range(9):
                at = x + (col - 4) * 30 + (col // 3 - 1) * 2, (row - 4) * 30 + (row // 3 - 1) * 2
                if is_lit(row, col): p.add(drawn[f'sudoku/flat-{ORDER[(row * 3 + row // 3 + col) % 9]}'], *at, 30 / 68)
                else: p.flat(box(at[0] - 14, at[1] - 14, 28, 28, 3), '#f2e0bd')
    p.save('sudoku/wanted')


def pictures():
    square('sewn', 36).save('sudoku/picture')
    for name, down in (('rows', False), ('columns', True)):
        Picture().add(square('sewn', -72, down), -250, 0, 1.3).add(square('sewn'), 250, 0, 1.3).save(f'sudoku/help-{name}')


def make(): tiles(), board(), arrow(), wanted(), pictures()
