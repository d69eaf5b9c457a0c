"""Bamboo, cut lengthwise to lead water to a rice field. A cell is 240 wide; pipes end at the middle of its sides."""
import math, random
from paper import *

BAMBOO, HOLLOW, WATER, GLINT, EARTH, STONE = '#a9b85c', '#6f7d3c', '#4fa3c4', '#e2f6f6', '#ecd6ab', '#b9b1a6'
CELL = (-120, -120, 120, 120)
ENDS = {'left': (-1, 0), 'right': (1, 0), 'top': (0, -1), 'down': (0, 1)}
PIPES = [('left', 'top'), ('right', 'top'), ('left', 'down'), ('right', 'down'), ('top', 'down'), ('left', 'right')]


def way(a, b):
    """The middle of a pipe, point by point, from one side of the cell to the other."""
    (ax, ay), (bx, by) = ENDS[a], ENDS[b]
    if ax == -bx and ay == -by: return [(ax * 124 * (1 - t / 4), ay * 124 * (1 - t / 4)) for t in range(9)]
    turns = [math.radians(t * 11.25) for t in range(9)]
    return [(120 * (ax * (1 - math.sin(t)) + bx * (1 - math.cos(t))), 120 * (ay * (1 - math.sin(t)) + by * (1 - math.cos(t))))
            for t in turns]


def across(points, i, width):
    """A short cut through the pipe at one of its points."""
    (x, y), (ax, ay), (bx, by) = points[i], points[i - 1], points[i + 1]
    u, v = direction((ax, ay), (bx, by))
    return (x - v * width, y + u * width), (x + v * width, y - u * width)


def pipe(a, b):
    points, p = way(a, b), Picture()
    p.line(points, dark(BAMBOO, .32), 96).line(points, light(BAMBOO, .35), 88).line([(x + 1.5, y + 2) for x, y in points], BAMBOO, 82)
    p.line(points, dark(HOLLOW, .25), 58).line([(x + 1, y + 3) for x, y in points], HOLLOW, 52)
    for i in (2, 6):
        for near, far in ((30, 42), (-30, -42)):
            p.line([across(points, i, near)[0], across(points, i, far)[0]], dark(BAMBOO, .3), 7)
            p.line([across(points, i, near)[0], across(points, i, far)[0]], light(BAMBOO, .45), 3)
    return p


def water(a, b, step):
    """Three pictures, in which the glints run along."""
    points, p = way(a, b), Picture()
    p.line(points, dark(WATER, .12), 52).line(points, WATER, 46)
    finer = [(x + (u - x) * t / 4, y + (v - y) * t / 4) for (x, y), (u, v) in zip(points, points[1:]) for t in range(4)]
    for side, start in ((-13, 1), (3, 5), (14, 9)):
        for i in range((start + step * 4) % 12, len(finer) - 5, 12):
            p.line([across(finer, max(k, 1), side)[0] for k in range(i, i + 5, 2)], GLINT, 5, .85)
    return p


def ground():
    Picture().flat(box(-112, -112, 224, 224, 14), EARTH).save('pipe/earth', view=(-112, -112, 112, 112), border=20)
    p = Picture().paper(cut('-98,-84! -84,-98! 60,-102 84,-98! 99,-82! 101,40 97,86! 84,99! -30,101 -86,97! -99,84! -102,10'), STONE, 3, 2.5)
    for x in (-80, 80):
        for y in (-80, 80): p.paper(disc(x, y, 10), dark(STONE, .4), 2, 1.5)
    p.save('pipe/slab', view=CELL)


def obstacles():
    for i, (outline, tone) in enumerate((('-84,30 -70,-34 -20,-78 34,-66 80,-20 86,40 40,74 -40,76', '#a39c98'),
                                         ('-90,44 -76,-14 -30,-44 10,-84 60,-52 78,10 88,56 0,80', '#b3a68f'),
                                         ('-80,10 -46,-60 18,-72 70,-40 90,20 62,72 -10,82 -66,60', '#9aa3a0')), 1):
        shape = cut(outline)
        p = Picture().paper(shape, tone, 7, 3).flat(shape.scale(.62, .5).move(-12, -22), light(tone, .3))
        for x, y, r in ((-66, 66, 20), (62, 74, 15)): p.paper(puff(x, y, r * 1.5, r, 7, .2, i), '#7f9c58', 3, 1.5)
        p.save(f'pipe/rock-{i}', view=CELL)


def ends():
    """They lie to the left of a cell and open to it; the last picture of each shows when water runs there."""
    view, dice = (-84, -120, 0, 120), random.Random(3)
    def half(r): return cut([(2, -r, 1)] + [(-r * .78 * math.sin(math.radians(a)), -r * math.cos(math.radians(a))) for a in range(20, 161, 20)] + [(2, r, 1)])
    spring, field = Picture().paper(half(92), dark(WATER, .15), 4, 2), Picture().paper(half(100), '#a98f63', 4, 2)
    for a in range(12, 169, 26):
        x, y = -80 * .8 * math.sin(math.radians(a)), -92 * math.cos(math.radians(a))
        spring.paper(disc(x, y, dice.uniform(13, 17), dice.uniform(11, 14)), mix(STONE, '#8f8a86', dice.random()), 3, 2)
    spring.save('pipe/spring', view=view)
    flow = Picture().flat(half(74), WATER)
    for r in (20, 40, 60): flow.line([(-r * .78 * math.sin(math.radians(a)), -r * math.cos(math.radians(a))) for a in range(20, 161, 20)], GLINT, 5, .8)
    flow.save('pipe/spring-flows', view=view)
    wet = Picture().flat(half(92), '#7cc0c4')
    for picture, blade, height in ((field, '#9aa35a', 24), (wet, '#4f9a4a', 36)):
        for x, y in ((-16, -62), (-18, -30), (-20, 2), (-18, 34), (-16, 66), (-46, -42), (-50, -10), (-50, 22), (-44, 52)):
            for turn in (-115, -90, -65): picture.flat(leaf(x, y + 12, height, 9, turn, 0), blade)
    field.save('pipe/field', view=view)
    wet.save('pipe/field-wet', view=view)


def frames():
    for name, tone in (('can', '#5d9c4c'), ('cannot', '#a89c90')):
        ring = [(-46, -46), (46, -46), (46, 46), (-46, 46), (-46, -46)]
        Picture().line([(*p, 1) for p in ring], '#fff8e6', 12).line([(*p, 1) for p in ring], tone, 7).save(f'pipe/{name}', view=(-54, -54, 54, 54), border=20)


def board(p, x, y, size, rows, wet=()):
    """A small board as the game shows it, from its upper left corner."""
    pipes = dict(zip('┘└┐┌│─═', [*(f'pipe/{a}-{b}' for a, b in PIPES), 'pipe/left-right']))
    cells = [(r, c, mark, (x + (c + .5) * size, y + (r + .5) * size, size / 240)) for r, row in enumerate(rows) for c, mark in enumerate(row)]
    for r, c, mark, at in cells:
        p.add(drawn['pipe/earth'], *at)
        if mark == '═': p.add(drawn['pipe/slab'], *at)
    lying = [(drawn[pipes[mark]], at) for r, c, mark, at in cells if mark in pipes]
    running = [(drawn[pipes[mark] + '-1'], at) for r, c, mark, at in cells if (r, c) in wet]
    for pictures in lying, running:  # line by line, so that neighbours run into each other
        for line in range(max(len(picture.parts) for picture, at in pictures)):
            for picture, at in pictures:
                one = Picture()
                one.parts = picture.parts[line:line + 1]
                p.add(one, *at)


def scenes():
    p = Picture().flat(box(-130, -130, 260, 260), dark(EARTH, .12))
    board(p, -130, -130, 130, ('┐.', '└─'), ((0, 0), (1, 0), (1, 1)))
    p.add(drawn['pipe/rock-1'], 65, -65, .5).save('pipe/picture', view=(-130, -130, 130, 130))
    p = Picture()
    for side, rows, wet in ((-1, ('═.═', '.─.'), ((0, 0), )), (1, ('═─═', '...'), ((0, 0), (0, 1), (0, 2)))):
        p.paper(box(side * 250 - 176, -119, 352, 238, 8), dark(EARTH, .12), 4, 0)
        board(p, side * 250 - 171, -114, 114, rows, wet)
    p.save('pipe/help')


def make():
    ground(), obstacles(), ends(), frames()
    for a, b in PIPES:
        pipe(a, b).save(f'pipe/{a}-{b}', view=CELL)
        for step in range(3): water(a, b, step).save(f'pipe/{a}-{b}-{step + 1}', view=CELL)
    scenes()
