"""Spring: what stands about in a lived-in yard, good to hide something behind. The ground is y = 0."""
import math
from paper import *

WOOD, STRAW, RED, CLAY = '#b98052', '#e3bd74', '#d9503f', '#b8714e'


def weave(p, x, y, w, h, tone=STRAW):
    """A basket with its rim at y - h."""
    p.paper(cut([(x - w, y - h, 1), (x + w, y - h, 1), (x + w * .86, y - 4), (x + w * .7, y + 4, 1),
                 (x - w * .7, y + 4, 1), (x - w * .86, y - 4)]), tone, 4, 2.2)
    for row in range(int(h / 11)):
        for i in range(7):
            xx = x + (i - 3) * w * .27 + (row % 2) * 5 - 2
            p.line([(xx - 5, y - h + 13 + row * 11), (xx + 5, y - h + 13 + row * 11)], dark(tone, .2), 3)
    return p.paper(box(x - w - 4, y - h - 7, w * 2 + 8, 11, 5), light(tone, .25), 3, 1.8)


def make():
    p = Picture()
    for x, y, r, tone in ((-22, -56, 15, '#ee7f5c'), (20, -58, 16, '#f2a65a'), (0, -64, 18, '#e8604c'),
                          (-38, -50, 11, '#f6c35c'), (38, -50, 11, '#ee7f5c')):
        p.paper(disc(x, y, r), tone, 3, 1.8).flat(disc(x - r * .3, y - r * .35, r * .25), '#fff1dc', .7)
    weave(p, 0, 0, 50, 46).save('spring/basket', foot=True)
    weave(Picture(), 0, 0, 50, 46).save('spring/basket-empty', foot=True)

    p = Picture()  # a swallow's nest: a cup of mud, with straw in it
    for x, y in ((-44, -40), (-22, -46), (6, -44), (30, -47), (46, -38)): p.line([(x * .8, -24), (x, y)], STRAW, 4)
    p.paper(cut('-48,-28! 48,-28! 44,0 26,20 0,27 -26,20 -44,0'), CLAY, 4, 2.2)
    for x, y in ((-30, -8), (-8, -12), (15, -9), (34, -13), (-19, 5), (4, 4), (25, 5), (-5, 17), (11, 16)):
        p.flat(disc(x, y, 7, 5), dark(CLAY, .14) if (x + y) % 2 else light(CLAY, .2))
    p.paper(box(-51, -33, 102, 10, 5), light(CLAY, .25), 3, 1.8).save('spring/nest')

    for name, tone in (('jar', CLAY), ('jar-green', '#5f8f86')):
        p = Picture().paper(cut('-30,4! -52,-34 -50,-70 -24,-94! 24,-94! 50,-70 52,-34 30,4!'), tone, 5, 2.6)
        p.flat(cut('10,4! 30,-30 30,-66 16,-92! 24,-94! 50,-70 52,-34 30,4!'), dark(tone, .14))
        p.flat(disc(-26, -58, 8, 17).turn(12, -26, -58), light(tone, .4))
        p.paper(box(-30, -106, 60, 16, 6), light(tone, .15), 3, 2)
        p.paper(cut([(0, -68, 1), (19, -49, 1), (0, -30, 1), (-19, -49, 1)]), RED, 2, 1.4)
        p.line([(-6, -49), (6, -49)], '#f7cf6a', 3).line([(0, -55), (0, -43)], '#f7cf6a', 3)
        p.save(f'spring/{name}', foot=True)

    table = Picture()
    for x in (-66, 54): table.paper(box(x, -50, 12, 56), dark(WOOD, .15), 3, 1.8)
    table.paper(box(-84, -62, 168, 15, 5), WOOD, 5, 2.2).save('spring/tea-table-bare', foot=True)
    tea = Picture().paper(cut('-40,-96 -22,-104 4,-96 10,-74 0,-62! -32,-62! -42,-78'), '#5f8f86', 3, 2)
    tea.line([(10, -88), (24, -94), (30, -100)], '#5f8f86', 6).paper(disc(-16, -105, 5), light('#5f8f86'), 1.5, 1)
    for x in (36, 60):
        tea.paper(cut([(x - 10, -76, 1), (x + 10, -76, 1), (x + 6, -62, 1), (x - 6, -62, 1)]), '#fffaf0', 2, 1.4)
    Picture().add(table).add(tea).save('spring/tea-table', foot=True)
    tray = Picture().paper(box(-58, -9, 116, 10, 4), '#8f5a3c', 3, 1.8).add(tea, -8, 54)
    tray.paper(box(-62, -12, 124, 7, 3), '#a9704a', 2, 1.4).save('spring/tea-tray', joint=(0, 0))
    Picture().paper(box(-50, -30, 12, 36), dark(WOOD, .2), 3, 1.8).paper(box(38, -30, 12, 36), dark(WOOD, .2), 3,
            1.8).paper(box(-64, -40, 128, 13, 5), light(WOOD, .15), 4, 2).save('spring/bench', foot=True)

    p = Picture().paper(box(-17, -22, 34, 42, 2).turn(-4), '#fffaf0', 2.5, 1.4)  # a note with a kite on it
    p.flat(cut('0,-14! 9,-4 0,8! -9,-4'), '#f2a65a').line([(0, 8), (4, 12), (-1, 16)], '#e8604c', 2)
    p.paper(disc(1, -19, 3.5), RED, 1.5, 1).save('spring/note')

    p = Picture().line([(84, -46), (168, -66)], WOOD, 9).paper(cut('-96,-96! 92,-96! 80,-40! -84,-40!'), WOOD, 5, 2.2)
    for x in (-50, -4, 42): p.line([(x, -90), (x * .94, -46)], dark(WOOD, .2), 3)
    for x, y, r, tone in ((-58, -106, 24, '#8fbe5e'), (-16, -112, 27, '#a9cf6c'), (30, -108, 25, '#7db055'),
                          (66, -102, 18, '#b6d877')):
        p.paper(puff(x, y, r, r * .8, 8, .12, int(r)), tone, 3, 1.8)
        p.flat(puff(x, y, r * .5, r * .36, 6, .12, 2), light(tone))
    p.paper(box(-100, -100, 196, 13, 4), light(WOOD, .2), 3, 1.8).paper(disc(-12, -36, 40), '#8f6242', 4, 2.2)
    p.flat(disc(-12, -36, 30), '#d8b081')
    for i in range(4):
        p.line([(-12 - 32 * math.cos(i * .785), -36 - 32 * math.sin(i * .785)),
                (-12 + 32 * math.cos(i * .785), -36 + 32 * math.sin(i * .785))], '#8f6242', 5)
    p.paper(disc(-12, -36, 9), '#a9734d', 2, 1.5).save('spring/cart', foot=True)

    p = Picture()
    for row, count in enumerate((5, 4, 3, 2)):
        for i in range(count):
            x, y = (i - (count - 1) / 2) * 35, -14 - row * 29
            p.paper(disc(x, y, 18, 17), '#a5714c', 3, 1.8).flat(disc(x, y, 13, 12), '#ecc998')
            p.line([(x - 6, y), (x - 2, y - 5), (x + 5, y - 2), (x + 3, y + 5)], '#c99b6a', 2.2)
    p.save('spring/logs', foot=True)

    p = Picture()
    for x in (-150, 150): p.line([(x, 4), (x, -160)], WOOD, 9)
    p.line([(-150, -150), (-60, -138), (40, -136), (150, -150)], '#fff4e2', 3)
    p.paper(cut('-118,-146! -58,-139! -60,-62! -116,-66!'), '#e98a78', 4, 2)
    p.paper(cut('-34,-138! 34,-137! 54,-112! 38,-100! 30,-108! 30,-54! -30,-54! -30,-108! -38,-100! -54,-112!'),
            '#8fb6d2', 4, 2)
    p.paper(cut('66,-138! 122,-145! 124,-78! 68,-72!'), '#fff4e2', 4, 2)
    for y in (-122, -106, -90): p.line([(72, y), (118, y - 4)], '#f2b9a6', 4)
    for x, y in ((-108, -147), (-68, -142), (-22, -139), (22, -139), (76, -141), (114, -146)):
        p.paper(box(x - 3, y - 5, 6, 13, 2), '#f4c04a', 1, 0)
    p.save('spring/washing-line', foot=True)

    p = Picture()
    for x in (-70, 70): p.line([(x - 16, 4), (x, -126)], WOOD, 7).line([(x + 16, 4), (x, -126)], WOOD, 7)
    p.line([(-80, -122), (80, -122)], '#a97350', 7)
    for i, x in enumerate(range(-52, 53, 26)):
        p.line([(x, -120), (x, -60)], '#8f7a3f', 3)
        for k in range(4):
            p.paper(leaf(x, -106 + k * 14, 22, 10, 62 if k % 2 else 118), (RED, '#e8604c')[k % 2] if i % 2
                    else ('#f2b13e', '#f7cf6a')[k % 2], 1.5, 1)
    p.save('spring/drying-rack', foot=True)

    p = Picture().line([(0, 4), (0, -150)], WOOD, 11)
    p.paper(cut('-64,-144! 44,-148! 70,-126! 46,-106! -64,-108!'), '#d8b081', 4, 2)
    p.paper(cut('62,-98! -42,-96! -68,-78! -44,-60! 62,-64!'), '#e6c79c', 4, 2)
    p.paper(leaf(-34, -126, 54, 17, 0, 0), '#7db055', 1.5, 1).paper(disc(4, -79, 10), '#ee8f7a', 1.5, 1)
    p.flat(leaf(4, -87, 14, 7, -20), '#7db055').save('spring/signpost', foot=True)

    p = Picture()  # strings of little flags between two houses
    sag = [(-300, -30), (-150, 22), (0, 38), (150, 22), (300, -30)]
    p.line(sag, '#fff4e2', 3)
    for i in range(13):
        x = -276 + i * 46
        y = 38 - 68 * (x / 300)**2
        p.paper(cut([(x - 15, y - 1, 1), (x + 15, y - 1, 1), (x + 11, y + 34, 1), (x, y + 25, 1),
                     (x - 11, y + 34, 1)]), ('#e0523f', '#f6c35c', '#79b8a4', '#f7b0bc')[i % 4], 3, 1.6)
        p.flat(disc(x, y + 12, 4), '#fff4e2')
    p.save('spring/flags')

    Picture().paper(puff(0, 0, 44, 36, 8, .12, 5), '#fffaf0', 3, 2, .03).flat(puff(-6, -6, 26, 20, 7, .12, 6),
            '#ffffff').save('spring/smoke')
