"""Weeds between the beans, and a small white snake."""
import random
from paper import *


def make():
    p = Picture().paper(cut('-420,-8 -300,-26 0,-32 300,-26 420,-8 300,22 0,30 -300,22'), '#8d6a4c', 4, 2.4)
    p.flat(cut('-380,-8 -280,-20 0,-25 280,-20 380,-8 280,6 0,10 -280,6'), '#a37c58')
    p.save('snake/furrow')

    dice = random.Random(5)
    p = Picture()
    for side, tones in ((1, ('#3f8c56', '#57a35f')), (0, ('#6bb568', '#8cc974'))):
        for k in range(9):
            angle = -90 + (k - 4) * (19 if side else 15) + dice.uniform(-4, 4)
            length = (118 if side else 88) - abs(k - 4) * (10 if side else 6)
            p.paper(leaf((k - 4) * 5, 2, length, 30 if side else 26, angle, .1 * (k - 4) / 4), tones[k % 2], 3, 1.8)
    for x, y in ((-40, -84), (6, -108), (44, -78)):
        for a in range(0, 360, 72): p.paper(leaf(x, y, 12, 9, a, 0), '#fff2f6', 1.5, 1)
        p.flat(disc(x, y, 4.4), '#f2b640')
    p.save('snake/weed', foot=True)

    white = '#fbf7ef'
    p = Picture().paper(cut('-24,4! -30,-30 -16,-62 -26,-96 -20,-124 4,-128 14,-108 6,-82 16,-50 12,4!'), white, 4, 2.2)
    for y in (-84, -64, -44, -24): p.line([(-14, y), (-4, y + 5), (8, y)], '#e9dccb', 3)
    p.line([(20, -132), (34, -136), (42, -142)], '#e0523f', 3).line([(34, -136), (43, -132)], '#e0523f', 3)
    p.paper(cut('-32,-130 -20,-160 8,-160 26,-138 20,-116 -8,-108 -26,-114'), white, 4, 2.2)
    for x in (-8, 13): p.flat(disc(x, -136, 4.6, 6), '#4a3034').flat(disc(x - 1.4, -138, 1.6), '#ffffff')
    for x in (-18, 18): p.flat(disc(x, -124, 6, 4), '#f4a58f', .8)
    p.line([(-4, -122), (4, -118), (12, -122)], '#b5483a', 2.4)
    p.save('snake/snake', foot=True)

    p = Picture()
    for x, high in ((-14, 46), (10, 58)):
        p.line([(x, 2), (x + 2, -high)], '#5d9a55', 4)
        for k, a in enumerate((-150, -30, -120, -60)):
            p.paper(leaf(x + 2, -high + 8 - k % 2 * 4, 25, 17, a, 0), ('#7cc06c', '#94d07e')[k % 2], 2, 1.3)
    p.save('snake/bean', foot=True)

    p = Picture().line([(-18, 0), (26, -168)], '#a97350', 10)
    p.paper(cut('-52,8! -44,-30 6,-24! 10,6 -20,14'), '#9fb0b5', 3, 2)
    p.paper(disc(-20, 2, 46, 12), '#8d6a4c', 2, 1.8)
    p.save('snake/hoe', foot=True)
