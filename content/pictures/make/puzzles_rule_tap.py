"""Xi sulks at the snowy gate: what drives it away, and a scroll that tells the order."""
import math
from paper import *
from spring_houses import lantern

SNOW, RED, GOLD, FUR, INK = '#f6f9fe', '#d9503f', '#f2c14e', '#6a6fae', '#3a3350'


def snow(p, x, ridge, half, foot, wide, lobes):
    """Lies on a roof from its ridge down, and hangs over in soft folds."""
    edge = [(x + wide - i * 2 * wide / lobes, foot + (9 if i % 2 else -7)) for i in range(lobes + 1)]
    p.paper(cut([(x - half, ridge, 1), (x + half, ridge, 1)] + edge), SNOW, 5, 2.2)
    return p.flat(cut([(x - half * .7, ridge + 7), (x + half * .5, ridge + 6), (x, ridge + 15)]), '#ffffff')


def gate_snow():
    p = Picture()
    for x in (-146, 146): snow(p, x, -269, 56, -246, 74, 7)
    snow(p, 0, -340, 96, -304, 122, 11)
    for x in (-190, -92, 92, 190): p.paper(cut([(x - 30, 8, 1), (x - 24, -12), (x + 4, -19), (x + 27, -8), (x + 32, 8, 1)]), SNOW, 2, 1.4)
    p.save('rule_tap/gate-snow', foot=True)


def drum(p, x, y, r):
    p.paper(disc(x, y, r, r * .94), RED, 4, 2.2).paper(disc(x, y - r * .04, r * .82, r * .76), '#f7e2bd', 2, 1.6)
    p.flat(disc(x - r * .1, y - r * .1, r * .5, r * .45), '#fff3d8')
    for i in range(14):
        a = math.tau * i / 14
        p.flat(disc(x + r * .91 * math.cos(a), y + r * .85 * math.sin(a), r * .045), GOLD)
    return p


def crackers(p, x, y, count, size=1.0):
    p.line([(x, y), (x, y + count * 22 * size + 8)], '#b5483a', 3 * size)
    for i in range(count):
        for side in (-1, 1):
            top = y + (12 + i * 22) * size
            one = box(-5.5 * size, 0, 11 * size, 25 * size, 3 * size).turn(side * -32).move(x + side * 4 * size, top)
            p.paper(one, RED if (i + side) % 3 else '#e8654a', 2, 1.2)
            p.flat(box(-5.5 * size, 3 * size, 11 * size, 4 * size).turn(side * -32).move(x + side * 4 * size, top), GOLD)
    return p


def things():
    p = Picture()
    for side in (-1, 1): p.line([(side * 42, 0), (side * 18, -44)], '#8a5a40', 9)
    p.line([(-34, -16), (34, -16)], '#8a5a40', 7)
    drum(p, 0, -82, 56).save('rule_tap/drum', foot=True)
    p = Picture()  # what has been struck goes on ringing
    for side in (-1, 1):
        for r in (70, 88): p.line([(side * r * math.cos(a), r * math.sin(a)) for a in (-.42, 0, .42)], '#f0b437', 7 if r == 70 else 5)
    p.save('rule_tap/ringing')

    crackers(Picture(), 0, 0, 7).save('rule_tap/crackers', joint=(0, 0))
    p = Picture().line([(-4, 0), (2, -150), (8, -268)], '#8fa35a', 9)
    for y in (-56, -120, -186, -240): p.line([(-6 + y * -.04, y), (6 + y * -.04, y)], '#6f8444', 3)
    p.line([(8, -266), (40, -280), (74, -268)], '#8fa35a', 6)
    p.paper(cut('-34,4! -26,-14 4,-22 30,-12 36,4!'), SNOW, 2, 1.4).save('rule_tap/pole', foot=True)
    p = Picture().line([(0, -50), (0, -26)], '#6b4a3a', 2.5).paper(disc(0, 0, 27, 24), '#a5616a', 4, 2)
    p.flat(disc(-3, -1, 15, 20), '#b97a80').flat(disc(-4, 0, 6, 17), '#c88f92')
    for side in (-1, 1): p.paper(box(-12, side * 23 - 3, 24, 6, 2), '#c2a878', 1.5, 1)
    for k in (-1, 0, 1): p.line([(k * 6, 27), (k * 8, 46)], '#b39a6a', 2)
    p.save('rule_tap/lantern', joint=(0, -50))


def order():
    """From top to bottom, as such scrolls are read."""
    p = Picture().paper(box(-44, -196, 88, 392, 5), '#c93f35', 5, 2.4).flat(box(-36, -186, 72, 372, 4), '#dd5745')
    for y in (-200, 194): p.paper(box(-54, y - 5, 108, 13, 6), '#8a5a40', 3, 1.6)
    for y in (-136, -45, 46, 137): p.flat(disc(0, y, 33), '#fbe3b0')
    lantern(p, 0, -137, 15, 6)
    drum(p, 0, -45, 22)
    p.line([(-12, 24), (0, 16), (12, 24)], '#8a5a40', 2.5).paper(disc(0, 47, 21), '#d9a545', 2, 1.6).flat(disc(0, 47, 13), '#e9bd62').flat(disc(0, 47, 6), '#f6d88c')
    crackers(p, 0, 109, 4, .56)
    for y in (-91, 0, 91): p.paper(cut([(-6, y - 5, 1), (6, y - 5, 1), (0, y + 5, 1)]), GOLD, 1, .8)
    p.save('rule_tap/order')


def xi():
    """A shaggy lump with one horn, who likes it dark and quiet."""
    belly = '#b9bce0'
    p = Picture().paper(cut('70,-20 128,-36 150,-84! 162,-60 160,-22 122,2 70,4!'), dark(FUR, .1), 4, 2)
    p.paper(puff(0, -66, 104, 74, 15, .1, 4), FUR, 5, 2.4).flat(disc(0, -48, 60, 46), belly)
    for x in (-52, 52):
        p.paper(disc(x, -8, 36, 15), FUR, 3, 2)
        for k in (-1, 0, 1): p.flat(disc(x + k * 15, -3, 5, 4), '#f3e3c4')
    p.save('rule_tap/xi-body', foot=True)
    p = Picture()
    for side in (-1, 1): p.paper(cut([(side * 96, -30), (side * 74, 6), (side * 20, 26), (side * -24, 14), (side * -14, -4), (side * 30, -6), (side * 66, -44)]), dark(FUR, .06), 3, 2)
    p.save('rule_tap/xi-arms', joint=(0, 0))
    for mood in ('sulks', 'laughs', 'fears'):
        p = Picture()
        for side in (-1, 1): p.paper(leaf(side * 60, -44, 52, 34, -90 + side * 46), FUR, 3, 2).flat(leaf(side * 62, -46, 34, 17, -90 + side * 46), '#e5a8b4')
        p.paper(cut('-15,-70! -9,-118 8,-140! 14,-112 17,-70!'), '#f0b45e', 3, 2)
        for y in (-84, -100): p.line([(-12, y), (14, y - 3)], '#d08f3c', 3)
        p.paper(puff(0, -16, 92, 68, 17, .1, 9), light(FUR, .08), 5, 2.4)
        p.paper(disc(0, 16, 46, 27), belly, 2, 1.8).paper(disc(0, 0, 13, 9), INK, 1, 1)
        for side in (-1, 1):
            x = side * 36
            if mood == 'laughs': p.line([(x - 13, -21), (x, -32), (x + 13, -21)], INK, 5)
            else:
                big = 15 if mood == 'fears' else 12
                p.flat(disc(x, -24, big + 2), '#ffffff').flat(disc(x + (0 if mood == 'fears' else 4), -22, 5 if mood == 'fears' else 7), INK)
            if mood == 'sulks': p.flat(cut([(x - 18, -44, 1), (x + 18, -44, 1), (x + 17, -27 + side * -6, 1), (x - 17, -27 + side * 6, 1)]), light(FUR, .08))
            if mood == 'sulks': p.line([(x - 17, -27 + side * 6), (x + 17, -27 - side * 6)], INK, 5)
            if mood == 'fears': p.line([(x - 14, -46 - side * 5), (x + 14, -46 + side * 5)], INK, 4)
            p.flat(disc(side * 62, -2, 12, 8), '#e58fa0', .6)
        if mood == 'sulks': p.line([(-20, 30), (0, 20), (20, 30)], INK, 4)
        if mood == 'laughs': p.flat(cut('-28,14! 28,14! 18,36 -18,36'), '#7c2f45').flat(disc(0, 34, 13, 6), '#e8788a')
        if mood == 'fears': p.flat(disc(0, 28, 13, 11), '#7c2f45')
        for side in (-1, 1): p.paper(cut([(side * 24 - 6, 15, 1), (side * 24 + 6, 15, 1), (side * 24, 30, 1)]), '#fffaf0', 1, .8)
        p.save(f'rule_tap/xi-{mood}', joint=(0, 40))


def make(): gate_snow(), things(), order(), xi()
