"""Papercuts that come together tile by tile: one red sheet on a light one, folded in the middle and cut. Their back is
the night."""
import math, random
from paper import *

SHEET, RED = '#ffe3ab', '#d2402e'
VIEW = (-320, -320, 320, 320)


def around(x, y, r, count, start=0, span=360, ry=None):
    """Places on a curve, with the direction outwards."""
    for i in range(count):
        a = start + span * i / (count if span == 360 else max(count - 1, 1))
        yield x + r * math.cos(math.radians(a)), y + (ry or r) * math.sin(math.radians(a)), a


class Papercut:
    """What is done on the right half happens on the left one, too; with `fold` off, only where it is said."""

    def __init__(self, fold=True):
        self.fold, self.steps = fold, []
        self.steps += [(box(*strip), True) for strip in
                       ((-296, -296, 592, 9), (-296, 287, 592, 9), (-296, -296, 9, 592), (287, -296, 9, 592))]
        for y, turn in ((-288, 135), (288, 225)):
            self.fold_now(cut('0,-32! 36,-36 74,0! 36,36 0,32!').turn(turn).move(288, y))
            self.fold_now(*(leaf(14, 0, 38, 10, 0, 0).turn(turn + a).move(288, y) for a in (-32, 0, 32)), red=False)

    def fold_now(self, *shapes, red=True):
        for shape in shapes: self.steps += [(shape, red), (shape.scale(-1, 1), red)]

    def lay(self, shapes, red):
        if self.fold: self.fold_now(*shapes, red=red)
        else: self.steps += [(shape, red) for shape in shapes]
        return self

    def red(self, *shapes): return self.lay(shapes, True)
    def out(self, *shapes): return self.lay(shapes, False)

    def teeth(self, x, y, r, count, start, span, length=20, width=8, ry=None):
        """A row of narrow cuts along a curve, as scissors make them for feathers and petals."""
        return self.out(*(leaf(a, b, length, width, turn, 0) for a, b, turn in around(x, y, r, count, start, span, ry)))

    def save(self, name):
        p = Picture().flat(box(-330, -330, 660, 660), SHEET)
        for shape, red in self.steps:
            if red: p.shadow(shape, 5, .045)
        for shape, red in self.steps:
            if not red: p.flat(shape, mix(SHEET, '#8a5a48', .3))
            p.flat(shape if red else shape.grow(-.8).move(.8, 1.2), RED if red else SHEET)
        p.save(f'flip/{name}', view=VIEW)


def blossom():
    p = Papercut(fold=False).red(disc(0, 0, 100))
    petals = list(around(0, 0, 118, 5, -90))
    for x, y, a in petals: p.red(disc(x, y, 92))
    for x, y, a in petals:
        p.teeth(x, y, 50, 9, a - 84, 168, 28, 10)
        p.out(leaf(x * .42, y * .42, 62, 34, a, 0)).red(leaf(x * .52, y * .52, 40, 18, a, 0))
    for x, y, a in around(0, 0, 44, 10, -72): p.out(leaf(x * .7, y * .7, 34, 8, a, 0), disc(x * 1.75, y * 1.75, 6))
    p.out(disc(0, 0, 24)).red(disc(0, 0, 15))
    for x, y, a in around(0, 0, 196, 5, -54): p.red(*(leaf(x, y, 62, 30, a + b) for b in (-52, 0, 52)))
    for x, y, a in around(0, 0, 196, 5, -54): p.out(*(leaf(x, y, 44, 7, a + b, 0) for b in (-52, 0, 52)))
    p.save('blossom')


def butterfly():
    p = Papercut().red(cut('6,-30! 50,-150 150,-230 246,-214 262,-130 200,-40 90,6 6,20!'))
    p.red(cut('6,0! 110,6 190,50 200,130 140,200 96,236 70,170 6,70!'), disc(0, -70, 22), leaf(0, -90, 230, 46, 90, 0))
    for x, y, a in ((150, -130, -40), (108, 92, 40)):
        p.out(disc(x, y, 42)).red(disc(x, y, 30)).out(disc(x, y, 16)).red(disc(x, y, 8))
    p.out(leaf(34, -36, 84, 26, -48), leaf(36, 26, 70, 22, 36), leaf(60, -20, 90, 20, -12), leaf(26, 56, 90, 20, 62))
    p.teeth(150, -130, 62, 11, -110, 190, 30, 10).teeth(108, 92, 56, 9, -30, 150, 26, 9)
    p.out(*(box(-11 + i, -30 + i * 13, 22 - i * 2, 5, 2) for i in range(7)))
    p.red(cut('2,-84! 22,-150 66,-196 72,-190 32,-146 10,-80!'), disc(70, -196, 11))
    p.save('butterfly')


def carp():
    """Two that swim around each other."""
    p = Papercut(fold=False)
    for half in (0, 180):
        def bow(a, r): return r * math.cos(math.radians(a + half)), r * math.sin(math.radians(a + half))
        widths = ((-166, 8), (-160, 36), (-142, 60), (-116, 66), (-88, 54), (-62, 36), (-42, 20), (-30, 14))
        p.red(cut([bow(a, 150 + w) for a, w in widths] + [bow(a, 150 - w) for a, w in reversed(widths)]))
        for turn, length in ((28, 84), (60, 70), (92, 84)):
            x, y = bow(-33, 150)
            p.red(leaf(x, y, length, 34, turn + half, .1)).out(leaf(x, y, length * .8, 8, turn + half, 0))
        for a, r, turn in ((-118, 214, -70), (-96, 202, -50), (-122, 86, 30), (-80, 98, 60)):
            x, y = bow(a, r)
            p.red(leaf(x, y, 58, 34, turn + half)).out(leaf(x, y, 42, 7, turn + half, 0))
        x, y = bow(-152, 164)
        p.out(disc(x, y, 15)).red(disc(x, y, 8))
        gill = [bow(a, r) for a, r in ((-135, 202), (-128, 150), (-135, 98), (-131, 98), (-121, 150), (-131, 202))]
        p.out(cut([(*g, 1) if i in (0, 2, 3, 5) else g for i, g in enumerate(gill)]))
        for a, rows in ((-113, 4), (-98, 4), (-83, 3), (-69, 2), (-56, 1)):
            for i in range(rows):
                x, y = bow(a, 150 + (i - (rows - 1) / 2) * 24)
                p.out(cut('-9,-10! 8,0 -9,10! 0,0').turn(a + half + 90).move(x, y))
    p.red(disc(0, 0, 34)).out(disc(0, 0, 22)).red(disc(0, 0, 12))
    p.save('carp')


def lantern():
    p = Papercut().red(disc(0, -10, 190, 138), box(0, -176, 66, 40, 8), box(0, 118, 66, 36, 8), box(0, -262, 5, 90))
    p.red(cut('0,-262! 30,-250 24,-226 0,-222!'))
    p.out(box(0, -142, 54, 6, 2), box(0, 126, 54, 6, 2))
    for x, w in ((62, 20), (106, 20), (146, 16)):
        h = 128 * math.sqrt(1 - (x / 190) ** 2) - 10
        p.out(cut([(x * .8, -10 - h, 1), (x + w / 2, -10), (x * .8, -10 + h, 1), (x - w / 2, -10)]))
    for x, y, a in around(0, -10, 30, 5, -90): p.out(disc(x, y, 21))
    p.red(disc(0, -10, 12))
    for x, length in ((0, 104), (16, 96), (32, 100), (48, 86)): p.red(box(x - 4, 150, 8, length, 3))
    p.red(leaf(170, 96, 90, 40, 60), leaf(190, 60, 70, 32, 20)).out(leaf(176, 104, 60, 8, 60, 0), leaf(196, 63, 48, 7, 20, 0))
    p.red(disc(214, -150, 26), disc(246, -140, 20), disc(186, -142, 18), box(176, -142, 84, 17, 8))
    p.out(disc(214, -152, 13)).red(disc(214, -150, 7))
    p.save('lantern')


def persimmons():
    p = Papercut().red(disc(104, 74, 112, 98), cut('-8,-250! 8,-250! 30,-140 116,-14! 96,-10! 20,-110 0,-180!'))
    p.red(*(leaf(x, y, length, 74, a) for x, y, length, a in ((20, -170, 176, -24), (34, -130, 190, 12), (4, -200, 70, -90))))
    p.out(*(leaf(x, y, length, 9, a, 0) for x, y, length, a in ((40, -178, 130, -24), (56, -125, 140, 12))))
    for x, y, a in ((40, -178, -24), (56, -125, 12)):
        for i in range(4):
            for side in (-1, 1):
                p.out(leaf(30 + i * 26, 0, 22, 7, side * 48, 0).turn(a).move(x, y))
    p.out(*(leaf(104, -4, 62, 32, a, 0) for a in (10, 62, 118, 170))).red(disc(104, -6, 14))
    p.teeth(104, 74, 76, 13, 10, 160, 24, 9, 64).out(cut('56,80! 60,116 96,136! 74,112'), disc(0, 34, 7))
    p.red(*(leaf(x, 190, 60, 26, a) for x, a in ((40, 40), (110, 20), (0, 90)))).out(*(leaf(x, 192, 42, 6, a, 0) for x, a in ((44, 40), (114, 20), (0, 90))))
    p.save('persimmons')


def gourd():
    p = Papercut().red(disc(0, 98, 138, 128), disc(0, -82, 84, 80), box(0, -40, 50, 50), leaf(0, -150, 92, 26, -80))
    p.red(*(leaf(x, y, length, width, a) for x, y, length, width, a in
            ((20, -196, 170, 84, 4), (70, -150, 150, 70, 34), (150, 40, 110, 60, -40), (140, 150, 120, 60, 20))))
    p.out(*(leaf(x, y, length, 8, a, 0) for x, y, length, a in ((44, -192, 118, 4), (92, -134, 100, 34), (166, 28, 78, -40), (158, 158, 86, 20))))
    for x, y, a in around(0, 100, 46, 6, -90): p.out(leaf(x, y, 56, 30, a, 0)).red(leaf(x, y, 34, 12, a, 0))
    p.out(disc(0, 100, 30)).red(disc(0, 100, 18)).teeth(0, 98, 112, 18, -84, 168, 16, 8, 104)
    for x, y, a in around(0, -82, 20, 5, -90): p.out(leaf(x, y, 34, 18, a, 0))
    p.teeth(0, -82, 62, 12, -84, 168, 13, 7, 60).out(box(0, -8, 62, 6, 2), box(0, -22, 54, 5, 2))
    p.save('gourd')


def owl():
    p = Papercut().red(disc(0, 40, 132, 170), disc(0, -100, 126, 100), cut('40,-180! 100,-250! 124,-130!'))
    p.red(cut('96,-40! 190,20 196,130 120,220! 110,100'), box(0, 206, 250, 18, 8), leaf(170, 210, 80, 36, -30), leaf(214, 216, 66, 30, 34))
    p.out(disc(54, -104, 50)).red(disc(54, -104, 36)).out(disc(54, -104, 22)).red(disc(52, -104, 12))
    p.teeth(54, -104, 54, 11, -150, 200, 18, 8).out(cut('0,-94! 17,-66 0,-32! -17,-66'))
    for row, count in ((0, 3), (1, 4), (2, 4), (3, 3)):
        for i in range(count):
            x = (i if row % 2 == 0 else i + .5) * 32
            if x < 104 - row * 3: p.out(cut('-13,-9! -9,10 0,16 9,10 13,-9! 0,4').move(x, 14 + row * 40))
    for i in range(5): p.out(leaf(122 + i * 3, 40 + i * 28, 52 - i * 4, 10, 34 + i * 8))
    p.red(*(disc(x, 204, 12, 16) for x in (26, 48, 70))).out(leaf(184, 204, 48, 6, -30, 0), leaf(226, 222, 40, 6, 34, 0))
    p.save('owl')


def rabbits():
    """Two under the full moon, over the mortar."""
    p = Papercut().red(disc(0, -150, 112)).out(disc(0, -150, 98)).red(*(disc(x, y, r, r * .7) for x, y, r in ((34, -140, 34), (0, -126, 30), (64, -128, 22))))
    p.out(*(disc(x, y, r, r * .7) for x, y, r in ((34, -140, 17), (0, -126, 12))))
    p.red(disc(164, 128, 76, 84), disc(120, 20, 52, 46), disc(222, 176, 24), leaf(126, -10, 128, 40, -66, .05), leaf(136, -4, 126, 40, -36, .05))
    p.red(cut('110,60! 60,90 44,112 66,122 130,110!'), disc(120, 206, 52, 18), disc(180, 204, 52, 20))
    p.out(leaf(138, -28, 84, 13, -66, 0), leaf(154, -16, 84, 13, -36, 0), disc(102, 14, 11)).red(disc(101, 14, 5.5))
    p.out(cut('74,32! 88,38 96,34! 88,44'), leaf(94, 204, 54, 7, 0, 0))
    for x, y, a in around(176, 142, 14, 6, 0): p.out(leaf(x, y, 36, 18, a, 0))
    p.teeth(164, 128, 58, 9, -70, 150, 15, 8, 66)
    p.red(cut('0,140! 56,140! 44,190 34,214 60,232! 0,232!'), box(0, 50, 7, 92)).out(box(0, 152, 42, 6, 2), leaf(0, 200, 26, 12, 0, 0))
    p.red(box(0, 238, 262, 10, 4))
    p.save('rabbits')


def pagoda():
    p = Papercut()
    for x, y, r in ((190, -150, 40), (236, -138, 28), (146, -138, 26)): p.red(disc(x, y, r))
    p.red(box(130, -140, 130, 26, 12)).out(disc(190, -152, 22), disc(238, -138, 12)).red(disc(190, -148, 12))
    for y, w, h in ((-150, 66, 46), (-58, 88, 54), (44, 112, 60), (154, 138, 70)):
        p.red(box(0, y, w * .62, h + 6), cut([(0, y - 44, 1), (w * .5, y - 34), (w * 1.02, y - 10), (w * 1.42, y - 32, 1), (w * 1.3, y + 8), (w * .9, y + 14), (0, y + 12, 1)]))
        p.out(*(leaf(w * i / 4, y - 18, 20, 8, 80 - i * 8, 0) for i in range(5)))
        p.out(box(0, y + 22, 12, h - 20, 2), box(w * .24, y + 22, w * .13, h - 28, 2), box(w * .43, y + 22, w * .1, h - 28, 2))
        p.red(disc(w * 1.36, y + 10, 7))
    p.red(leaf(0, -186, 78, 22, -90, 0), disc(0, -206, 13), box(0, 222, 168, 14, 3), box(0, 240, 210, 16, 3))
    p.red(*(leaf(220, 240, length, 30, a) for length, a in ((90, -90), (80, -60), (80, -122)))).out(*(leaf(220, 232, length, 6, a, 0) for length, a in ((66, -90), (56, -60), (56, -122))))
    p.save('pagoda')


def peacock():
    p = Papercut()
    feathers = [(a, 262 if i % 2 == 0 else 214) for i, a in enumerate(range(-90, 31, 15))]
    for a, r in feathers:
        x, y = r * math.cos(math.radians(a)), 60 + r * math.sin(math.radians(a))
        p.red(leaf(0, 60, r + 36, 74, a, 0), disc(x * .92, 60 + (y - 60) * .92, 36))
    for a, r in feathers:
        x, y = r * .92 * math.cos(math.radians(a)), 60 + r * .92 * math.sin(math.radians(a))
        p.out(disc(x, y, 25)).red(disc(x, y, 17)).out(leaf(x, y, 22, 12, a + 180, 0), disc(x, y, 7))
        p.out(*(leaf(0, 60, 20, 6, a + side * 38, 0).move((r * part) * math.cos(math.radians(a)), (r * part) * math.sin(math.radians(a))) for part in (.5, .62) for side in (-1, 1)))
    p.out(disc(0, 84, 84, 118)).red(disc(0, 116, 66, 86), cut('0,-40! 26,-36 30,-6 26,40 50,80! 0,90!'), disc(0, -18, 31))
    p.red(*(leaf(0, -44, 44, 9, a, 0) for a in (-90, -66))).red(*(disc(48 * math.cos(math.radians(a)), -44 + 48 * math.sin(math.radians(a)), 7) for a in (-90, -66)))
    p.out(disc(13, -20, 7), cut('0,-8! 7,2 0,16! -7,2'))
    for row in range(4): p.out(*(cut('-10,-7! -7,8 0,13 7,8 10,-7! 0,3').move(x, 66 + row * 28) for x in ((0, 25) if row % 2 else (12, 37)) if row < 3 or x < 30))
    p.red(box(10, 196, 8, 44), cut('0,240! 40,234 44,244 0,250!'), box(0, 250, 240, 9, 4))
    p.save('peacock')


def night():
    """The back of all tiles."""
    p, dice = Picture().flat(box(-330, -330, 660, 660), '#3d3b62'), random.Random(9)
    for row in range(9):
        for i in range(9):
            x, y = (i - 4 + row % 2 / 2) * 80, (row - 4) * 80
            for r, tone in ((52, '#4a4873'), (38, '#3d3b62'), (25, '#4a4873'), (12, '#3d3b62')): p.flat(disc(x, y, r), tone)
    p.save('flip/night', view=VIEW)


def help():
    """One tap: five tiles turn over, and the picture is whole."""
    p = Picture()
    for side, turned in ((-1, ((0, 0), (-1, 0), (1, 0), (0, -1), (0, 1))), (1, ())):
        p.paper(box(side * 250 - 186, -186, 372, 372), SHEET, 4, 0).add(drawn['flip/blossom'], side * 250, 0, 360 / 640)
        for x, y in turned: p.flat(box(side * 250 + x * 120 - 60, y * 120 - 60, 120, 120), '#3d3b62')
        for at in (-60, 60):
            p.flat(box(side * 250 + at - 2, -186, 4, 372), '#fff6e3').flat(box(side * 250 - 186, at - 2, 372, 4), '#fff6e3')
    p.save('flip/help')


def make(): blossom(), butterfly(), carp(), lantern(), persimmons(), gourd(), owl(), rabbits(), pagoda(), peacock(), night(), help()
