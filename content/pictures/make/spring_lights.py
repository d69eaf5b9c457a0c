"""Spring by night: what shines in a house, a lantern or a gate. Each lies exactly over its picture by day."""
import math
from paper import *

FLAME, PAPER = '#ffc880', '#ff4a20'


def halo(p, x, y, r, strength=.5):
    """Light that spills into the air: no edge, faint to its end."""
    for i in range(16): p.flat(disc(x, y, r * (1 - i / 16)), FLAME, strength * .012 * (1 + i * .35))


def window(p, x, y, w, h):
    """The panes only: bars and papercut stay dark before them."""
    halo(p, x + w / 2, y + h / 2, w * 1.25)
    left, top, right, low, mid, c = x + 6, y + 6, x + w - 6, y + h - 6, y + h / 2, x + w / 2
    bars = x + w / 3, x + 2 * w / 3
    for a, b in ((left, bars[0] - 1.5), (bars[1] + 1.5, right)):
        for high, deep in ((top, mid - 1.5), (mid + 1.5, low)): p.flat(box(a, high, b - a, deep - high), FLAME)
    a, b = bars[0] + 1.5, bars[1] - 1.5
    for end, side in ((top, -1), (low, 1)):
        near = mid + side * 1.5
        p.flat(cut([(a, end, 1), (b, end, 1), (b, near, 1), (c + 10, near, 1), (c, mid + side * 12, 1),
                    (c - 10, near, 1), (a, near, 1)]), FLAME)


def lantern(p, x, y, r):
    halo(p, x, y, r * 3.4, .8)
    p.flat(disc(x, y, r * 1.08, r * .95), PAPER).flat(disc(x - r * .1, y, r * .62, r * .82), '#ff7a30')
    p.flat(disc(x - r * .12, y, r * .26, r * .56), '#ffb45a')


def make():
    p = Picture()
    window(p, -206, -150, 84, 74), window(p, 122, -150, 84, 74), lantern(p, -108, -158, 20), lantern(p, 108, -158, 20)
    p.save('spring/house-light', foot=True)
    p = Picture()
    window(p, 28, -132, 74, 62)
    p.save('spring/house-small-light', foot=True)
    p = Picture()
    lantern(p, -142, -160, 17), lantern(p, 142, -160, 17)
    p.save('spring/gate-light', foot=True)
    p = Picture()
    halo(p, 0, -56, 120, .8)
    p.flat(box(-41, -108, 81, 108), '#a8502c', .8).flat(puff(0, -8, 40, 26, 8, .1, 1), FLAME, .8)
    lantern(p, 0, -80, 12)
    p.save('spring/barn-light', foot=True)
    p = Picture()
    halo(p, 0, -66, 84)
    p.flat(cut('-22,-34! -22,-80 0,-98 22,-80 22,-34! 16,-50 0,-43 -16,-50'), FLAME, .7)
    p.save('spring/shrine-light', foot=True)
    p = Picture()
    halo(p, 0, -90, 76, .9)
    p.flat(box(-15, -104, 30, 28, 9), FLAME).flat(box(-8, -98, 16, 22, 7), '#fff6d8')
    p.save('spring/stone-lantern-light', foot=True)
    p = Picture()  # the moon, in pieces
    for y, x, w in ((-34, 6, 40), (-20, -8, 74), (-6, 4, 96), (9, -4, 78), (23, 10, 52), (36, -2, 26)):
        p.flat(disc(x, y, w, 5), '#dfe6ff', .5).flat(disc(x + 5, y, w * .55, 3), '#fff6d8', .7)
    p.save('spring/moon-in-water')
    p = Picture()
    lantern(p, 0, 0, 24)
    p.save('season/red-lantern-light', joint=(0, -50))
