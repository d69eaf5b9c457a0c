"""Cards of autumn: blossoms and leaves that are hard to mistake for each other, also by their outline."""
import math
from paper import *


def osmanthus():
    """A twig full of small golden blossoms."""
    p = Picture().line([(-66, 70), (-20, 20), (20, -20), (60, -70)], '#8a5a40', 8)
    for x, y, a in ((-30, 34, 160), (0, 4, -10), (26, -26, 190), (-52, 56, 20), (50, -56, -100)):
        p.paper(leaf(x, y, 74, 32, a), '#5f8f4e', 3, 1.6).line([(x, y), (x + 56 * math.cos(math.radians(a)), y + 56 * math.sin(math.radians(a)))], '#88b070', 2.5)
    for x, y in ((-34, 6), (-8, 34), (14, 6), (-14, -22), (34, -6), (8, -48), (40, -38)):
        for turn in (45, 135, 225, 315): p.paper(leaf(x, y, 19, 15, turn, 0), '#f6b93d', 2, 1.2)
        p.flat(disc(x, y, 4.5), '#d98228')
    p.save('memory/osmanthus')


def maple():
    p = Picture().line([(0, 30), (6, 84)], '#a8502c', 6)
    p.paper(cut('0,-84! 12,-40 40,-56! 34,-22 80,-22! 50,4 60,34! 20,26 0,40! -20,26 -60,34! -50,4 -80,-22! -34,-22 -40,-56! -12,-40'), '#df5b34', 5, 2.2)
    for x, y in ((0, -62), (54, -14), (-54, -14), (36, 22), (-36, 22)): p.line([(0, 30), (x, y)], '#b8431f', 3)
    p.save('memory/maple')


def ginkgo():
    p = Picture().line([(0, 20), (-8, 84)], '#a98a2c', 6)
    p.paper(cut('0,30! 84,-34 52,-70 10,-66 0,-36! -10,-66 -52,-70 -84,-34'), '#f0cf4a', 5, 2.2)
    for a in range(-150, -29, 15):
        if a != -90: p.line([(0, 22), (66 * math.cos(math.radians(a)), 10 + 66 * math.sin(math.radians(a)))], '#d2aa2c', 2.5)
    p.save('memory/ginkgo')


def chrysanthemum():
    p = Picture()
    for count, r, tone in ((16, 82, '#b58bd0'), (13, 60, '#c9a4dd'), (9, 38, '#dcc0ea')):
        for i in range(count): p.paper(leaf(0, 0, r, 19, 360 * i / count + r, 0), tone, 2, 1.2)
    p.paper(disc(0, 0, 13), '#f2cf62', 2, 1.2).save('memory/chrysanthemum')


def berries():
    """Hawthorn."""
    p = Picture().line([(0, -78), (-34, 20)], '#8a5a40', 5).line([(0, -78), (4, 36)], '#8a5a40', 5).line([(0, -78), (40, 10)], '#8a5a40', 5)
    p.paper(leaf(0, -76, 76, 34, -150), '#6f9c58', 3, 1.6).paper(leaf(0, -76, 70, 32, -24), '#86ad66', 3, 1.6)
    for x, y in ((-36, 30), (42, 22), (4, 52)): p.paper(disc(x, y, 28), '#c8312f', 4, 1.8).flat(disc(x - 9, y - 10, 7, 5), '#ee8a7c')
    p.save('memory/berries')


def back():
    p = Picture().paper(box(-88, -88, 176, 176, 22), '#8d6a9c', 4, 2).flat(box(-77, -77, 154, 154, 14), '#9d7cac')
    for turn in range(0, 360, 45): p.flat(leaf(0, 0, 62, 26, turn, 0), '#c3a5cd' if turn % 90 else '#d8c0df')
    p.flat(disc(0, 0, 11), '#f4dca0').save('memory/back')


def faces():
    Picture().paper(box(-88, -88, 176, 176, 22), '#fff6df', 4, 2).save('memory/face')
    Picture().paper(box(-88, -88, 176, 176, 22), '#ffe6a6', 4, 2).save('memory/face-sought')


def make(): osmanthus(), maple(), ginkgo(), chrysanthemum(), berries(), back(), faces()
