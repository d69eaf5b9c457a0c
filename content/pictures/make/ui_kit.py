"""Panels, buttons, signs and small change of the interface. Panels and bars stretch between their corners."""
import math
from paper import *
from spring_plants import blossom

CREAM, INK, RED, GREEN, GOLD, TEAL = '#fff4e0', '#6b4238', '#dd5a45', '#7fb05c', '#f4c04a', '#5f9f98'


def panels():
    def corner(p, x, y, sx, sy, tone):  # the old meander, one turn a corner
        for line in ([(0, 46), (0, 0), (46, 0)], [(12, 34), (12, 12), (34, 12), (34, 24), (23, 24)]):
            p.line([(x + a * sx, y + b * sy, 1) for a, b in line], tone, 3.5)

    for name, face, trim in (('panel', CREAM, '#e5b98f'), ('panel-green', '#e3edc2', '#a3c072'),
                             ('panel-dark', '#5b4750', '#94747a')):
        p = Picture().paper(box(-140, -140, 280, 280, 34), mix(face, trim, .35), 10, 2.5, .05)
        p.paper(box(-128, -128, 256, 256, 26), face, 2, 2)
        p.flat(box(-112, -112, 224, 224, 14), trim, .55).flat(box(-109.5, -109.5, 219, 219, 12), face)
        for sx in (-1, 1):
            for sy in (-1, 1):
                corner(p.flat(box(sx * 90 - 26, sy * 90 - 26, 52, 52), face), sx * 110.7, sy * 110.7, -sx, -sy, trim)
        p.save(f'ui/{name}', view=(-160, -160, 160, 160), border=98)
    Picture().paper(box(-60, -60, 120, 120, 20), '#fffaf0', 5, 2).save('ui/card', view=(-70, -70, 70, 70), border=34)
    p = Picture()
    for s in (-1, 1):
        p.paper(cut([(s * 140, -18, 1), (s * 214, -14, 1), (s * 190, 16, 1), (s * 214, 46, 1), (s * 140, 42, 1)]),
                dark(RED, .2), 5, 2)
    p.paper(box(-164, -38, 328, 72, 8), RED, 6, 2.4).line([(-148, -27), (148, -27)], GOLD, 2.5)
    p.line([(-148, 23), (148, 23)], GOLD, 2.5).save('ui/ribbon', view=(-222, -50, 222, 60))


def buttons():
    for name, tone in (('', '#fbe3bd'), ('-red', RED), ('-green', GREEN)):
        p = Picture().paper(disc(0, 0, 56), dark(tone, .16), 7, 2).paper(disc(0, -3, 51), tone, 0, 2.4)
        p.flat(disc(0, -3, 43), light(tone, .14))
        p.save(f'ui/button-round{name}', view=(-70, -70, 70, 70))
        p = Picture().paper(box(-90, -42, 180, 84, 30), dark(tone, .16), 7, 2)
        p.paper(box(-86, -41, 172, 76, 27), tone, 0, 2.4).flat(box(-78, -34, 156, 62, 22), light(tone, .14))
        p.save(f'ui/button{name}', view=(-100, -60, 100, 60), border=48)


def signs():
    """Signs lie on a round button or stand alone; all 96 x 96."""
    def sign(name, draw, tone=INK):
        p = Picture()
        draw(p, tone)
        p.save(f'ui/{name}', view=(-48, -48, 48, 48))

    def bar(p, a, b, tone, width=11):
        return p.line([(a[0] + 1, a[1] + 3), (b[0] + 1, b[1] + 3)], SHADOW, width, .18).line([a, b], tone, width)
    sign('close', lambda p, t: bar(bar(p, (-19, -19), (19, 19), t), (19, -19), (-19, 19), t))
    sign('arrow', lambda p, t: p.paper(cut('-20,-24! -10,-33! 25,0! -10,33! -20,24! 3,0!'), t, 3, 1.4))
    sign('way', lambda p, t: p.paper(cut('-34,-9! 2,-9! 0,-29! 36,0! 0,29! 2,9! -34,9!'), t, 3, 1.4))
    sign('back', lambda p, t: p.paper(cut('-32,-2! -4,-28! -4,-14! 10,-14 30,2 26,28! 16,10 -4,12! -4,25!'), t, 3, 1.4))
    sign('plus', lambda p, t: bar(bar(p, (-21, 0), (21, 0), t), (0, -21), (0, 21), t))
    sign('check', lambda p, t: p.paper(cut('-30,0! -20,-10! -7,4! 21,-27! 32,-17! -7,25!'), t, 3, 1.4), '#5d9148')

    def lamp(p, t):
        p.line([(0, -40), (0, -28)], INK, 4).paper(disc(0, 0, 30, 25), RED, 4, 2).flat(disc(-3, -1, 18, 22), '#f28455')
        p.flat(disc(-4, 0, 8, 18), '#ffd27a')
        for y in (-25, 25): p.paper(box(-14, y - 4, 28, 8, 2), GOLD, 2, 1.2)
        for x in (-7, 0, 7): p.line([(x, 31), (x * 1.2, 43)], GOLD, 3)
    sign('hint', lamp)

    def book(p, t):
        p.paper(cut('-38,-22! 0,-14! 38,-22! 38,26! 0,33! -38,26!'), RED, 4, 1.8)
        p.paper(cut('-33,-28! -16,-30 0,-20! 0,26! -16,18 -33,20!'), CREAM, 2, 1.4)
        p.paper(cut('33,-28! 16,-30 0,-20! 0,26! 16,18 33,20!'), '#f3e0c2', 2, 1.4)
        for y in (-14, -4, 6):
            p.line([(-26, y - 1), (-8, y + 3)], '#d9a98a', 3).line([(26, y - 1), (8, y + 3)], '#cf9c7c', 3)
    sign('book', book)

    def page(p, t):  # its corner is taken already
        p.paper(cut('-30,-40! 30,-40! 30,4 12,14 -4,40! -30,40!'), CREAM, 4, 1.8)
        for y, end in ((-24, 18), (-10, 18), (4, 6), (18, -6)): p.line([(-18, y), (end, y)], '#cf9c7c', 5)
        p.paper(cut('30,4! 24,16 -4,40! 2,26 0,14 -4,6! 8,10 20,10'), '#e9b98c', 4, 2)
    sign('page', page)

    def gear(p, t):
        points = []
        for i in range(8):
            for da, r in ((-.26, 26), (-.17, 36), (.17, 36), (.26, 26)):
                points.append((r * math.cos(i * math.pi / 4 + da), r * math.sin(i * math.pi / 4 + da), 1))
        p.paper(cut(points), t, 3, 1.6).paper(disc(0, 0, 12), light(t, .6), 0, 1.2)
    sign('gear', gear)

    def speaker(p, t): p.paper(cut('-34,-11! -20,-11! 0,-28! 0,28! -20,11! -34,11!'), t, 3, 1.5)
    def loud(p, t):
        speaker(p, t)
        for r in (12, 25): p.line([(6 + r * math.cos(a), r * math.sin(a)) for a in (-.9, -.45, 0, .45, .9)], t, 5.5)
    sign('speaker', loud)
    sign('speaker-off', lambda p,
         t: (speaker(p, t), bar(bar(p, (13, -11), (33, 11), RED, 7), (33, -11), (13, 11), RED, 7)))

    def note(p, t):
        p.line([(-14, 20), (-14, -24)], t, 6).line([(20, 12), (20, -31)], t, 6)
        p.paper(cut('-17,-27! 23,-35! 23,-21! -17,-13!'), t, 0, 1.2)
        p.paper(disc(-22, 21, 12, 9).turn(-16, -22, 21), t, 3, 1.5)
        p.paper(disc(12, 13, 12, 9).turn(-16, 12, 13), t, 3, 1.5)
    sign('music', note)
    sign('music-off', lambda p, t: (note(p, light(t, .4)), bar(p, (-30, 30), (30, -34), RED, 7)))
    sign('bag', lambda p, t: p.paper(cut('-32,30 -36,-2 -16,-20! 16,-20! 36,-2 32,30 0,36'), '#c98f5e', 4,
                                     2).paper(cut('-18,-38! 0,-32 18,-38! 14,-20! -14,-20!'), '#e0b07c', 2,
                                     1.4).line([(-15, -20), (0, -17), (15, -20)], RED,
                                     6).paper(cut('0,-6! 12,8! 0,22! -12,8!'), GOLD, 2, 1.2))
    sign('home', lambda p, t: p.paper(box(-24, -8, 48, 40, 3), CREAM, 3, 1.6).paper(box(-8, 8, 16, 24), RED, 1.5,
            1).paper(cut('-42,-6! -22,-16 -12,-34! 12,-34! 22,-16 42,-6! 0,-2'), '#52656d', 4, 1.8))

    def person(p, t):
        p.paper(cut('-34,42! -30,18 0,10 30,18 34,42!'), GREEN, 4, 1.8).paper(disc(0, -2, 18), '#f2c99b', 2, 1.4)
        p.paper(cut('-38,-12! -14,-24 0,-44 14,-24 38,-12! 0,-9'), GOLD, 3, 1.6)
    sign('person', person)
    sign('copy', lambda p, t: p.paper(box(-28, -34, 40, 50, 5), light(t, .45), 3, 1.4).paper(
        box(-12, -18, 40, 50, 5), CREAM, 3, 1.4).line([(-3, -4), (19, -4)], t, 4).line([(-3, 8), (19, 8)], t, 4))
    sign('share', lambda p, t: p.paper(cut('-40,-6! 40,-32! 12,34! -6,12!'), CREAM, 4, 1.8).paper(
        cut('40,-32! -6,12! -12,32! -18,6!'), '#e5b98f', 1.5, 1.2))


def controls():
    Picture().paper(box(-70, -9, 140, 18, 9), '#d9bc94', 0, 0).flat(box(-68, -6, 136, 14, 7),
            '#e8d2ae').save('ui/slider-track', view=(-72, -12, 72, 12), border=11)
    Picture().flat(box(-70, -9, 140, 18, 9), '#6fa14e').flat(box(-68, -8, 136, 9, 4.5),
                                                             '#a3cb62').save('ui/slider-fill', view=(-72, -12, 72, 12),
                                                             border=11)
    blossom(Picture().paper(disc(0, 0, 24), CREAM, 5, 2), 0, 0, 15, '#f29aa5', GOLD,
            -math.pi / 2).save('ui/slider-knob', view=(-34, -34, 34, 34))
    for state, tone, x in (('off', '#cdb9a0', -28), ('on', '#86b95c', 28)):
        p = Picture().flat(box(-62, -31, 124, 62, 31), dark(tone, .2)).flat(box(-59, -27, 118, 57, 28), tone)
        p.paper(disc(x, 0, 27), CREAM, 5, 2)
        if x > 0:
            p.paper(leaf(x - 1, 13, 26, 14, -50), '#7db055', 0, 1).paper(leaf(x - 1, 13, 22, 12, -130), '#97c45f', 0, 1)
        else: p.flat(disc(x, 0, 8), '#e3cdab')
        p.save(f'ui/toggle-{state}', view=(-68, -38, 68, 42))
    Picture().flat(box(-10, -50, 20, 100, 10), '#e5cfa9').save('ui/scroll-track', view=(-12, -52, 12, 52), border=11)
    Picture().paper(box(-9, -40, 18, 80, 9), '#c98f5e', 2, 1.6).save('ui/scroll-handle', view=(-14, -46, 14, 46),
            border=13)
    for name, trim in (('slot', '#d9b88c'), ('slot-chosen', GOLD)):
        p = Picture().paper(box(-58, -58, 116, 116, 24), trim, 5, 2.2).flat(box(-50, -50, 100, 100, 18), '#ead0a6')
        p.flat(box(-50, -46, 100, 96, 18), '#f8e8cb')
        p.save(f'ui/{name}', view=(-68, -68, 68, 68))
    body = box(-90, -62, 180, 124, 40)
    Picture().paper(body, '#fffaf0', 7, 2.2).save('ui/bubble', view=(-104, -76, 104, 80), border=58)
    # one outline, so that no seam shows where the tail leaves the bubble
    tail = cut('-50,-62! 50,-62! 90,-22! 90,22! 50,62! 2,62! -30,98! -28,62! -50,62! -90,22! -90,-22!')
    for at, (before, after) in {(50, -62): (None, (72, -62)), (90, -22): ((90, -44), None), (90, 22): (None, (90, 44)),
                                (50, 62): ((72, 62), None), (-50, 62): (None, (-72, 62)), (-90, 22): ((-90, 44), None),
                                (-90, -22): (None, (-90, -44)), (-50, -62): ((-72, -62), None)}.items():
        i = next(i for i, c in enumerate(tail.corners) if c[0] == at)
        tail.corners[i] = (at, before or at, after or at)
    Picture().paper(tail, '#fffaf0', 7, 2.2).save('ui/bubble-tail', view=(-104, -76, 104, 112))
    # a bubble that steps aside turns its tail: that lies on the paper, with its shadow beneath
    Picture().paper(body, '#fffaf0', 7, 2.2).save('ui/speech', view=(-104, -76, 104, 112))
    tail = cut('-22,0! 22,0! 0,100!')
    Picture().flat(tail, '#fffaf0').save('ui/speech-tail', joint=(0, 0))
    Picture().shadow(tail, 7).save('ui/speech-tail-shadow', joint=(0, 0))


def pointer():
    """Cursors are 64 x 64; the tip that points is their joint."""
    def save(p, name, tip): p.save(f'ui/cursor{name}', view=(-6, -6, 58, 58), joint=tip)
    arrow = cut('2,2! 42,20! 25,27! 17,44!')
    save(blossom(Picture().paper(arrow.grow(3), INK, 4, 0).paper(arrow, CREAM, 0, 1.6), 36, 38, 10, '#f29aa5', GOLD),
         '', (2, 2))
    arrow = arrow.scale(.86).move(1, 1)
    save(blossom(Picture().paper(arrow.grow(3), INK, 2, 0).paper(arrow, '#ffdf9a', 0, 1.6), 32, 34, 12, '#ee7f8f',
                 GOLD, .6), '-pressed', (2, 2))
    p = Picture()
    for x, y, r in ((8, 18, 6), (18, 10, 6.5), (29, 9, 6.5), (39, 15, 6)):
        p.paper(box(x - r, y - r, r * 2, 26, r), INK, 2, 0)
    palm = cut('4,26 22,20 44,24 46,38 36,50 16,50 4,40')
    p.paper(palm.grow(2.5), INK, 3, 0)
    for x, y, r in ((8, 18, 6), (18, 10, 6.5), (29, 9, 6.5), (39, 15, 6)):
        p.flat(box(x - r + 2.6, y - r + 2.6, r * 2 - 5.2, 26, r - 2.6), CREAM)
    p.flat(palm.grow(-.5), CREAM).line([(14, 34), (24, 38), (35, 34)], '#e5b98f', 2.5)
    save(p, '-pick-up', (24, 24))


def guide():
    """A hand that points, and a shade with a hole. The shade is drawn small: let it be eight times as large."""
    skin, p = '#f8d3ae', Picture()
    p.paper(box(-20, 108, 74, 40, 9), RED, 5, 2).line([(-14, 118), (48, 118)], GOLD, 4)
    p.paper(box(-34, 58, 20, 50, 10).turn(-34, -24, 83), dark(skin, .06), 3, 1.6)
    p.paper(cut('-13,60! -10,50 52,50 58,66 54,96 46,116! -10,116! -16,92'), skin, 4, 2)
    p.paper(box(-12, 0, 23, 84, 11), skin, 3, 2).flat(box(-9, 62, 18, 34, 8), skin)
    for x, y, high in ((12, 42, 38), (28, 46, 34), (43, 52, 28)): p.paper(box(x, y, 17, high, 8), light(skin, .12), 2, 1.6)
    p.save('ui/guide-hand', view=(-50, -8, 70, 156), joint=(0, 0))
    ring = [(175 * math.cos(i * .19635), 175 * math.sin(i * .19635)) for i in range(33)]
    Picture().line(ring, SHADOW, 320, .45).save('ui/guide-shade', view=(-335, -335, 335, 335))


def bits():
    """Small change for taps and particles; white ones take any colour."""
    ring = [(44 * math.cos(i * .3927), 44 * math.sin(i * .3927)) for i in range(17)]
    Picture().line(ring, '#ffffff', 14, .25).line(ring, '#ffffff', 6).save('ui/tap-ring', view=(-56, -56, 56, 56))
    Picture().paper(cut([(r * math.cos(i * math.pi / 4), r * math.sin(i * math.pi / 4), 1) for i,
                         r in enumerate((28, 7) * 4)]), '#fff0b4', 0, 0).save('ui/sparkle')
    def star(far, near): return cut([(r * math.cos(i * math.pi / 4), r * math.sin(i * math.pi / 4), 1)
                                     for i, r in enumerate((far, near) * 4)])
    # Is seen on grass and blossoms alike.
    Picture().flat(star(34, 12), '#e8820c').flat(star(27, 8), '#fff6cf').save('ui/glint')
    Picture().flat(cut('-4,0 0,-22! 4,0 0,8'), '#fff0b4').save('ui/sparkle-ray')
    Picture().flat(disc(0, 0, 14), '#ffffff').save('ui/dot')
    p = Picture()
    for i in range(12): p.flat(disc(0, 0, 30 - i * 2.3), '#ffffff', .04 + i * .012)
    p.save('ui/dot-soft')
    Picture().flat(box(-4, -4, 16, 16), '#ffffff').save('ui/white', view=(0, 0, 8, 8))
    Picture().paper(leaf(-20, 0, 40, 18, 0), '#a3cb62', 2, 1.4).line([(-18, 1), (0, 3), (14, 1)], '#7db055',
            2).save('ui/leaf')
    Picture().paper(cut('-15,0! -4,-10 11,-9! 8,0 11,8! -4,9'), '#f9c3ca', 2, 1.2).save('ui/petal')
    p = Picture()
    for i in range(6):
        a = i * math.pi / 3
        def at(r, b=0): return r * math.cos(a + b), r * math.sin(a + b)
        p.line([(0, 0), at(24)], '#ffffff', 4).line([at(22, .34), at(13), at(22, -.34)][0:2], '#ffffff', 3)
        p.line([at(13), at(22, -.34)], '#ffffff', 3)
    p.save('ui/snowflake')
    Picture().flat(cut('0,-20! 6,4 0,13 -6,4'), '#d5ecf0').flat(disc(-2, 5, 1.6, 3.4), '#ffffff').save('ui/raindrop')
    Picture().paper(leaf(0, 0, 220, 118, -90, .06), '#7fb05c', 6, 2.2).line([(0, -6), (7, -110), (0, -200)], '#5f9148',
            5).line([(4, -60), (34, -92)], '#5f9148', 3).line([(5, -70), (-26, -104)], '#5f9148',
            3).line([(6, -112), (32, -142)], '#5f9148', 3).save('ui/leaf-green')
    maple = cut('-24,0! -8,-8 -10,-24! 2,-12 18,-20! 14,-4 28,0! 14,4 18,20! 2,12 -10,24! -8,8').scale(4)
    Picture().paper(maple, '#e8793f', 6, 2.2).line([(-90, 0), (70, 0)], '#c95f30', 4).line([(-10, 0), (40, -52)],
            '#c95f30', 3).line([(-10, 0), (40, 52)], '#c95f30', 3).save('ui/leaf-red')
    p = Picture().flat(box(0, 0, 256, 128, 0), '#9fd0cf')
    for y, tone, lift in ((18, '#b9dedb', 9), (50, '#8cc3c4', 11), (82, '#b9dedb', 9), (112, '#8cc3c4', 11)):
        p.line([(x, y + lift * math.sin((x + y * 3) * math.pi / 64)) for x in range(-32, 289, 16)], tone, 9)
    p.save('ui/brook', view=(0, 0, 256, 128), repeats=True)
    p = Picture().paper(cut('0,22! -25,-4 -22,-20 -8,-22 0,-11! 8,-22 22,-20 25,-4'), '#ee7f8f', 3, 1.8)
    p.save('ui/heart')


def clovers():
    """What achievements show: found, not yet found, a secret; and the paper behind them by season."""
    lobe = cut('0,22! -25,-4 -22,-20 -8,-22 0,-11! 8,-22 22,-20 25,-4').move(0, -24).scale(1.35)
    for name, stalk, green, vein in (('', '#5f9148', '#7fb05c', '#b5d58c'), ('-pale', '#c3ab86', '#dccaa8', '#eadcc0'),
                                     ('-secret', '#9a86a8', '#b7a5c4', '#d3c6dc')):
        p = Picture().line([(0, 0), (10, 40), (30, 66)], stalk, 7)
        for turn in (45, 135, 225, 315): p.paper(lobe.turn(turn), green, 3, 1.8)
        for turn in (45, 135, 225, 315): p.line([(r * math.sin(math.radians(turn)), -r * math.cos(math.radians(turn))) for r in (6, 36)], vein, 3)
        p.save('ui/clover' + name)
    for season, tone in enumerate(('#f0dca8', '#dcebc0', '#c9e6e2', '#f6d5b0', '#d9dff0')):
        Picture().paper(disc(0, 0, 56), tone, 3, 1.8).save(f'ui/round-{season}')


def icon():
    """The game among others, in a bar of tasks: a lantern of the village, clear at 16 pixels as well."""
    p = Picture()
    for edge in (7, 0):  # first its pale rim: bars are dark or bright
        def tone(colour): return CREAM if edge else colour
        def piece(shape, colour): p.flat(shape.grow(edge) if edge else shape, tone(colour))
        piece(box(-5, -62, 10, 18, 4), GOLD)
        piece(box(-5, 42, 10, 20, 4), GOLD)
        piece(disc(0, 0, 54, 42), RED)
        for y in (-47, 35): piece(box(-25, y, 50, 12, 4), GOLD)
    p.flat(disc(0, 0, 25, 34), '#ff9b55').flat(disc(0, 0, 10, 30), '#ffe08a')
    p.save('ui/icon', view=(-64, -64, 64, 64))


def make(): icon(), panels(), buttons(), signs(), controls(), pointer(), guide(), bits(), clovers()
