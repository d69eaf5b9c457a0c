"""What all puzzles share: the sheet on which they lie, lanterns that count levels, signs, and the seal of a win."""
import math
from paper import *
from ui_kit import INK, RED, GOLD

SHEET, TRIM = '#fdf3df', '#e2bd92'


def sheet():
    p = Picture().paper(box(-150, -150, 300, 300, 10), mix(SHEET, TRIM, .45), 12, 2.5, .05)
    p.paper(box(-141, -141, 282, 282, 6), SHEET, 2, 2)
    p.flat(box(-126, -126, 252, 252, 4), TRIM, .7).flat(box(-123.5, -123.5, 247, 247, 3), SHEET)
    for sx in (-1, 1):
        for sy in (-1, 1):  # a cloud cut out of each corner of the line
            p.flat(box(sx * 112 - 18, sy * 112 - 18, 36, 36), SHEET)
            p.line([(sx * x, sy * y) for x, y in ((92, 124.7), (104, 123), (107, 112), (98, 107), (94, 114))], TRIM, 2.5)
            p.line([(sx * x, sy * y) for x, y in ((124.7, 92), (123, 104), (112, 107), (107, 98), (114, 94))], TRIM, 2.5)
    p.save('puzzles/sheet', view=(-170, -170, 170, 170), border=86)


def lanterns():
    for name, skin, glow, trim in (('lantern', RED, '#ffb35c', GOLD), ('lantern-unlit', '#e9d9bf', '#f3e8d3', '#d3b893')):
        p = Picture().line([(0, -44), (0, -26)], trim, 3).line([(0, 26), (0, 42)], trim, 4)
        p.paper(disc(0, 0, 28, 23), skin, 3, 1.6).flat(disc(0, 0, 18, 20), mix(skin, glow, .45)).flat(disc(0, 0, 8, 18), glow)
        for y in (-23, 23): p.paper(box(-13, y - 4, 26, 8, 2), trim, 1, 1)
        p.save(f'puzzles/{name}', view=(-36, -48, 36, 48))


def signs():
    arc = [(27 * math.cos(a), 2 + 27 * math.sin(a)) for a in (math.radians(d) for d in range(-25, 246, 15))]
    p = Picture().line([(x + 1, y + 3) for x, y in arc], SHADOW, 10, .18).line(arc, INK, 10)
    p.paper(cut('-4,-17! 21,0! -4,17!').turn(-22).move(-10, -24), INK, 2, 0).save('puzzles/restart', view=(-48, -48, 48, 48))
    p = Picture()
    for x in (-14, 10): p.paper(cut('-16,-24! -8,-31! 16,0! -8,31! -16,24! 2,0!').move(x), INK, 3, 1.4)
    p.paper(box(27, -28, 9, 56, 3), INK, 3, 1.4).save('puzzles/skip', view=(-48, -48, 48, 48))
    hook = [(-17, -14), (-12, -28), (3, -31), (16, -22), (14, -8), (2, 1), (0, 12)]
    p = Picture().line([(x + 1, y + 3) for x, y in hook], SHADOW, 10, .18).line(hook, INK, 10)
    p.paper(disc(0, 29, 6.5), INK, 0, 0).save('puzzles/help', view=(-48, -48, 48, 48))


def best():
    """What was never done better."""
    p = Picture()
    for side in (-1, 1): p.paper(cut('-13,0! 13,0! 16,42! 0,33! -16,42!').turn(side * -20).move(side * 12, 4), RED, 3, 1.6)
    p.paper(puff(0, -10, 33, 33, 12, .06, 3), GOLD, 4, 2.4).flat(disc(0, -10, 24), light(GOLD, .35))
    star = [(r * math.sin(a), -10 - r * math.cos(a), 1) for i in range(10) for a, r in ((math.pi / 5 * i, 8 if i % 2 else 19), )]
    p.paper(cut(star), '#fffaf0', 2, 0).save('puzzles/best', view=(-48, -48, 48, 48))


def seal():
    rough = '-98,-92! -60,-97 -10,-94 44,-98 96,-95! 98,-40 95,10 99,58 95,97! 40,95 -20,99 -64,95 -97,97! -94,40 -99,-8 -95,-50'
    p = Picture().flat(cut(rough), RED)
    p.flat(box(-84, -84, 168, 168, 8), '#fbe7d3').flat(box(-77, -77, 154, 154, 6), RED)
    for x, y, r in ((-70, 88, 5), (61, -91, 4), (92, 30, 4), (-90, -34, 3), (20, 92, 3)): p.flat(disc(x, y, r), '#fbe7d3', .8)
    p.save('puzzles/seal', view=(-104, -104, 104, 104))


def make(): sheet(), lanterns(), signs(), best(), seal()
