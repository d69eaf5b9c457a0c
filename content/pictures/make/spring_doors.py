"""Spring: doors that open, and what shows behind them. Leaves turn about their hinge, which is at x = 0 on the ground."""
from paper import *
from spring_houses import GLOW, RED, WOOD


def leaves():
    p = Picture().paper(box(0, -112, 35, 112), RED, 2, 1.6).flat(box(6, -43, 22, 31, 2), dark(RED, .16))
    p.paper(cut('17.5,-94! 28,-80! 17.5,-66! 7,-80!'), '#f7cf6a', 1.5, 1).flat(disc(17.5, -80, 4), RED)
    p.flat(disc(29, -52, 3.6), '#f7cf6a').save('spring/door-leaf', joint=(0, 0))

    planks = Picture().paper(box(0, -112, 41, 112, 2), '#a8714c', 3, 1.8)
    for x in (10, 20.5, 31): planks.line([(x, -106), (x, -6)], dark('#a8714c', .2), 2)
    planks.line([(5, -18), (36, -92)], '#8a5a40', 7)
    for y in (-94, -16): planks.paper(box(2, y - 5, 37, 10, 2), '#c08a5e', 1.5, 1.2)
    planks.flat(disc(34, -54, 3.4), '#4a3034').save('spring/barn-leaf', joint=(0, 0))


def inside():
    """A warm room with a shelf, a lamp and a bed."""
    p = Picture().flat(box(-36, -112, 72, 112), '#5d4038').flat(box(-36, -112, 72, 76), '#704c3e')
    p.flat(disc(4, -78, 30, 26), '#9c6644', .6).flat(disc(4, -78, 18, 16), '#d6954f', .7)
    p.line([(4, -112), (4, -90)], WOOD, 2).paper(disc(4, -80, 9, 10), GLOW, 2, 1.2)
    p.paper(box(-34, -62, 26, 5, 1), '#a8714c', 2, 1).paper(disc(-26, -69, 6, 7), '#7fa8a0', 1.5, 1)
    p.paper(disc(-14, -67, 4.5, 5), '#d9604b', 1.5, 1)
    p.paper(cut('-6,-4! -6,-26 10,-30 36,-28! 36,-4!'), '#d9604b', 2, 1.4).paper(disc(2, -29, 10, 6), '#fff4e2', 2, 1.2)
    p.flat(box(-36, -6, 72, 6), '#8a5a40').save('spring/doorway', foot=True)


def make(): leaves(), inside()
