"""Spring: flower beds. The ground is y = 0."""
import math, random
from paper import *
from spring_plants import blossom


def stalk(p, x, high, lean):
    p.line([(x, 3), (x + lean * .3, -high * .5), (x + lean, -high)], '#6fa14e', 4)
    for a, tone in ((-58, '#8fbe5e'), (-126, '#7db055')): p.paper(leaf(x, -4, high * .55, 13, a), tone, 2, 1.2)


def peony():
    p = Picture()
    for x, high, lean, tone in ((-20, 50, -8, '#ef93a4'), (18, 64, 8, '#e9788f')):
        stalk(p, x, high, lean)
        for r, share in ((23, 0), (17, .3), (10, .55)):
            p.paper(puff(x + lean, -high - 4 + r * .1, r, r * .86, 8, .16, r), light(tone, share), 2, 1.3)
    return p


def bluebell():
    p = Picture()
    for x, high, lean in ((-18, 58, -8), (18, 66, 8), (0, 82, 0)):
        stalk(p, x, high, lean)
        for k in range(4):
            side = 1 if k % 2 else -1
            y = -high + k * 11
            p.paper(cut([(x + lean + side * 4 - 7, y + 9, 1), (x + lean + side * 4 - 5, y - 4), (x + lean + side * 4, y - 8),
                         (x + lean + side * 4 + 5, y - 4), (x + lean + side * 4 + 7, y + 9, 1)]),
                    ('#7fa8de', '#a4c3ec')[k % 2], 1.6, 1.2)
    return p


def bed(name, depth=1):
    p, dice = Picture(), random.Random(5)
    p.paper(disc(0, 0, 118, 33 * depth), '#8f6242', 3, 2).flat(disc(0, -3, 104, 33 * depth - 8), '#a5744f')
    for _ in range(26):
        p.flat(disc(dice.uniform(-84, 84), dice.uniform(-16, 12) * depth, 4, 2.4), '#8a5b3c')
    for i in range(23):
        a = i * 2 * math.pi / 23
        p.paper(puff(116 * math.cos(a), (33 * depth - 1) * math.sin(a), dice.uniform(13, 17), 9, 6, .1, i),
                dice.choice(('#e3dccb', '#cfc7b4', '#d8cbb4')), 2.5, 1.6)
    p.save(name)


def make():
    bed('spring/flower-bed')
    bed('theatre/round-bed', 2.4)
    kinds = {kind: drawn[f'spring/flower-{kind}'] for kind in ('rape', 'tulip', 'daisy', 'iris')}
    for kind, flower in (kinds | dict(peony=peony(), bluebell=bluebell())).items():
        p = Picture()
        for x, y in ((-36, -26), (20, -23), (74, -20), (-64, -10), (50, -7), (-10, -3)): p.add(flower, x, y, .8)
        p.save(f'spring/flower-bed-{kind}', foot=True)
