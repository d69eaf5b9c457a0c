"""Drums on the steps of an altar where a village asks for rain."""
import math
from paper import *
from ui_kit import CREAM, INK, RED, GOLD

SKIN, STONE, JADE = '#f7e3bf', '#d8cdb8', '#7fae93'


def drum():
    """The skin lies on top as a picture of its own: it trembles."""
    p = Picture()
    for s in (-1, 1): p.paper(cut([(s * 96, 60, 1), (s * 128, 128, 1), (s * 104, 134, 1), (s * 70, 80, 1)]), dark(RED, .45), 4, 2)
    p.paper(cut('-132,-66! -152,10 -120,104! -60,122 0,126 60,122 120,104! 152,10 132,-66!'), RED, 7, 3)
    p.flat(cut('-126,-50! -142,10 -116,96! -96,104! -114,10 -100,-50!'), light(RED, .18))
    p.flat(cut('126,-50! 142,10 116,96! 84,110! 108,10 98,-50!'), dark(RED, .14))
    for y, r in ((-18, 140), (84, 124)):
        for i in range(11):
            a = math.pi * (i + .5) / 11
            p.paper(disc(-r * math.cos(a), y + r * .26 * math.sin(a), 6.5), GOLD, 1.5, 1.2)
    for x, y in ((0, 50), (-82, 38), (82, 38)):
        p.line([(x - 13, y + 4), (x - 11, y + 22), (x, y + 28), (x + 11, y + 22), (x + 13, y + 4)], GOLD, 5)
        p.paper(disc(x, y, 9), GOLD, 2, 1.4)
    p.paper(disc(0, -62, 140, 68), dark(RED, .22), 0, 0)
    p.save('hint_tap/drum', view=(-160, -150, 160, 150))


def skin():
    p = Picture().paper(disc(0, 0, 134, 62), SKIN, 3, 3)
    for r in (92, 60): p.flat(disc(0, 0, r, r * .46), mix(SKIN, '#d9a86c', .22 if r == 92 else .4)).flat(disc(0, 0, r - 3, (r - 3) * .46), SKIN)
    p.flat(disc(0, 0, 30, 14), mix(SKIN, RED, .5)).flat(disc(0, 0, 24, 11), SKIN).flat(disc(0, 0, 13, 6), mix(SKIN, RED, .6))
    p.save('hint_tap/skin', view=(-140, -68, 140, 68))
    p = Picture().flat(disc(0, 0, 132, 60), '#e8743f', .55).flat(disc(0, 0, 110, 49), '#ffd9a0', .6)
    p.save('hint_tap/touched', view=(-140, -68, 140, 68))
    p = Picture()
    for i in range(9): p.flat(disc(0, 0, 196 - i * 8, 126 - i * 8), '#ffd257', .05 + i * .012)
    p.flat(disc(0, 0, 131, 59), '#ffcf4d', .85).flat(disc(0, 0, 104, 46), '#fff0b4', .9)
    for i in range(16):
        a = math.tau * i / 16
        x, y = math.cos(a), math.sin(a)
        p.line([(x * 146, y * 72), (x * 176, y * 100)], '#fff3c2', 7, .9)
    p.save('hint_tap/lit', view=(-200, -130, 200, 130))
    Picture().flat(disc(0, 0, 5), '#fff3d6', .9).flat(disc(-1, -1, 3), '#ffffff').save('hint_tap/dust', view=(-6, -6, 6, 6))


def card():
    Picture().add(drawn['hint_tap/drum']).add(drawn['hint_tap/skin'], 0, -62).save('hint_tap/card', view=(-160, -150, 160, 150))


def altar():
    """Clouds gather over the hills; the steps lead up to where the incense burns."""
    p = Picture().flat(box(-410, -365, 820, 730, 18), '#d4e5da')
    p.flat(box(-410, -365, 820, 90, 18), '#c3d9d4').flat(box(-410, -310, 820, 130), '#c3d9d4')
    for x, y, w, h, tone in ((-300, -90, 260, 120, '#a9c9b4'), (240, -100, 300, 140, '#a9c9b4'), (-40, -70, 340, 110, '#93bba2')):
        p.flat(disc(x, y + 60, w * .62, h), tone)
    for x, y, s in ((-290, -292, 1), (286, -282, 1.1), (-148, -322, .7), (140, -330, .66)):
        for dx, dy, r in ((-46, 8, 30), (-14, -8, 42), (30, 0, 36), (62, 12, 22)): p.paper(disc(x + dx * s, y + dy * s, r * s, r * .72 * s), '#8fa9b4', 3, 2)
        p.flat(box(x - 74 * s, y + 8 * s, 156 * s, 22 * s, 11 * s), '#8fa9b4')
    for s in (-1, 1):  # banners in the wind
        p.line([(s * 352, -190), (s * 352, 60)], dark('#a9714b', .2), 9)
        p.paper(cut([(s * 348, -184, 1), (s * 300, -172), (s * 262, -186), (s * 244, -160, 1), (s * 268, -130), (s * 246, -96, 1), (s * 300, -104), (s * 348, -96, 1)]), '#4f8f86', 4, 2)
        p.flat(disc(s * 304, -140, 17), GOLD).flat(disc(s * 304, -140, 10), '#4f8f86')
    for y, half, high, tone in ((-62, 250, 90, light(STONE, .3)), (28, 318, 96, STONE), (124, 386, 241, dark(STONE, .05))):
        top = min(410, half + 18)
        p.paper(box(-half, y, half * 2, high + 8, 4), dark(tone, .13), 4, 2).paper(box(-top, y - 14, top * 2, 34, 6), light(tone, .22), 3, 2)
        for i in range(1, 6): p.line([(-half + half * i / 3, y + 30), (-half + half * i / 3, y + high - 4)], dark(tone, .22), 2.5, .6)
    p.flat(box(-386, 246, 772, 3), dark(STONE, .25), .5)
    p.save('hint_tap/altar', view=(-410, -365, 410, 365))


def round_sign(draw):
    return draw(Picture().paper(disc(0, 0, 56), dark(GOLD, .18), 5, 2).paper(disc(0, -2, 51), CREAM, 0, 2))


def ear(p):
    p.paper(cut('-18,-4! -20,-34 8,-42 26,-22 22,2 8,14 4,32 -12,34 -18,22!'), '#f2b98b', 3, 2)
    p.line([(-6, -8), (-4, -24), (8, -26), (13, -14), (6, -2), (-4, 4), (-2, 14)], dark('#f2b98b', .35), 5)
    for r in (12, 24): p.line([(-26 - r * .5, -r * .8), (-30 - r * .62, 0), (-26 - r * .5, r * .8)], RED, 5, .9 if r == 12 else .55)
    return p


def stick(p, x, y, degrees, size=1.0):
    """Its head at that place."""
    for shape, tone in ((box(6, -5, 84, 10, 5), '#b5744a'), (disc(0, 0, 13, 11), RED)):
        p.paper(shape.scale(size).turn(degrees).move(x, y), tone, 3 * size, 1.6)
    return p


def sticks(p): return stick(stick(p, -22, -22, 45, .8), 22, -22, 135, .8)


def signs():
    for name, draw in (('ear', ear), ('sticks', sticks)): round_sign(draw).save(f'hint_tap/{name}', view=(-64, -64, 64, 64))


def help():
    p = Picture()
    for y, sign in ((-130, 'ear'), (130, 'sticks')):
        p.add(drawn[f'hint_tap/{sign}'], -360, y, 1.15)
        for i, size in enumerate((.62, .44, .54)):
            x = -150 + i * 215
            p.add(drawn['hint_tap/card'], x, y + 10, size)
            p.add(drawn['hint_tap/lit' if sign == 'ear' else 'hint_tap/touched'], x, y + 10 - 62 * size, size)
            if i < 2: p.paper(cut('-14,-18! -7,-24! 18,0! -7,24! -14,18! 2,0!').move(x + 112, y + 10), INK, 2, 1.2)
            if sign == 'sticks': stick(p, x + 10, y + 4 - 62 * size, -52, .8)
    p.save('hint_tap/help', view=(-440, -260, 440, 260))


def make(): drum(), skin(), card(), altar(), signs(), help()
