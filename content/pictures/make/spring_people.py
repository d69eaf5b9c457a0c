"""Spring: villagers as paper puppets. All parts of one puppet are drawn around the same feet at (0, 0)."""
import math
from paper import *

SKIN, INK, STRAW = '#f9d6b8', '#4a3034', '#ecc57c'


def face(p, x, y, r, look=0, asleep=False):
    p.paper(disc(x, y, r, r * .95), SKIN, 3, 2)
    for side in (-1, 1):
        p.flat(disc(x + side * r * .56 + look, y + r * .26, r * .2, r * .14), '#f4a58f', .75)
        if asleep:
            p.line([(x + side * r * .36 + look - 4, y - 1), (x + side * r * .36 + look, y + 2),
                    (x + side * r * .36 + look + 4, y - 1)], INK, 2.5)
        else: p.flat(disc(x + side * r * .36 + look, y, r * .1, r * .13), INK)
    return p.line([(x + look - r * .17, y + r * .36), (x + look, y + r * .48), (x + look + r * .17, y + r * .36)],
                  '#b5483a', 2.6)


def hat(p, x, y, r, tone=STRAW):
    p.paper(cut([(x - r, y, 1), (x - r * .5, y - r * .42), (x, y - r * .86), (x + r * .5, y - r * .42), (x + r, y, 1),
                 (x, y + r * .2)]), tone, 5, 2.2)
    for t in (-.62, -.3, 0, .3, .62):
        p.line([(x + t * r * .12, y - r * .76), (x + t * r, y + r * .08 - abs(t) * 6)], dark(tone, .14), 2.2)
    return p.line([(x - r * .56, y - r * .32), (x, y - r * .2), (x + r * .56, y - r * .32)], '#c8503f', 4)


def legs(p, tone, high=46, gap=17, shoe='#6b4a3a'):
    for side in (-1, 1):
        p.paper(cut([(side * gap - 12, -high - 10, 1), (side * gap + 12, -high - 10, 1), (side * gap + 9, -8, 1),
                     (side * gap - 9, -8, 1)]), tone, 3, 1.8)
        p.paper(cut([(side * gap - 13, 2, 1), (side * gap - 10, -12), (side * gap + 8, -12), (side * gap + 14, 2, 1)]),
                shoe, 2, 1.4)
    return p


def coat(p, tone, trim, top=-132, hem=-36, wide=42):
    p.paper(cut([(-wide, hem, 1), (-wide * .88, (top + hem) / 2), (-wide * .48, top), (wide * .48, top),
                 (wide * .88, (top + hem) / 2), (wide, hem, 1), (0, hem + 6)]), tone, 4, 2.2)
    p.flat(cut([(wide * .1, hem + 5, 1), (wide * .2, top + 8), (wide * .46, top + 4), (wide * .82, (top + hem) / 2),
                (wide * .95, hem + 1, 1)]), dark(tone, .13))
    p.line([(-wide * .34, top + 3), (2, top + 26), (wide * .34, top + 3)], trim, 6)
    p.line([(2, top + 26), (4, hem + 4)], trim, 4)
    return p.line([(-wide * .82, hem - 22), (0, hem - 17), (wide * .82, hem - 22)], trim, 7)


def arm(tone, x, y, degrees, length=54, held=None):
    p = Picture()
    hand = (x + length * math.cos(math.radians(degrees)), y + length * math.sin(math.radians(degrees)))
    if held: held(p, *hand)
    p.paper(disc(*hand, 9.5), SKIN, 2, 1.4)
    return p.paper(cut('-10,-4 -2,-13 20,-12 46,-13! 47,13! 20,11 -2,12').scale(length / 54, 1).turn(degrees).move(x,
            y), tone, 3, 2)


def farmer():
    legs(Picture(), '#4f6076')
    p = coat(legs(Picture(), '#4f6076'), '#dd6b4d', '#fbe3b8')
    p.paper(cut('-18,-134! 0,-116 18,-134! 14,-120 0,-108 -14,-120'), '#fff4e2', 2, 1.4).save('spring/farmer-body')
    hat(face(Picture(), 0, -152, 31), 0, -172, 62).save('spring/farmer-head', joint=(0, -130))
    def hoe(p, x, y):
        p.line([(x - 42, y - 92), (x + 20, y + 72)], '#a97350', 7)
        p.paper(cut('-18,-10! 40,-16! 46,-4! -16,6!').turn(22).move(x - 44, y - 92), '#9fb0b5', 3, 2)
    arm('#dd6b4d', -32, -112, 128, 52, hoe).save('spring/farmer-arm-hoe', joint=(-32, -112))
    arm('#dd6b4d', 32, -112, 58).save('spring/farmer-arm', joint=(32, -112))


def fisherman():
    p = Picture().paper(cut('-46,2! -42,-26! 46,-26! 50,2!'), '#b98a5c', 4, 2)
    p.line([(-40, -12), (44, -12)], '#96693f', 3)
    p.paper(cut('-34,-30 6,-52 52,-40 66,-22! 62,6! 44,6! 42,-14 0,-16'), '#6d7a5a', 3, 2)
    p.paper(cut('40,8! 42,-6 62,-6 76,8!'), '#6b4a3a', 2, 1.4)
    p.paper(cut('-40,-24! -38,-78 -18,-112 18,-112 36,-78 38,-24! 0,-18'), '#6f9296', 4, 2.2)
    p.flat(cut('6,-20! 10,-106 18,-110 34,-76 36,-25!'), '#5d7e84')
    for k in range(4):  # the straw cape
        w, y = 24 + k * 9, -104 + k * 17
        p.paper(cut([(-w * .7, y - 12, 1), (w * .7, y - 12, 1)] + [(w - i * w / 4, y + (16 if i % 2 else 7), 1)
                for i in range(9)]), mix('#e3bd74', '#b98c4c', k / 5), 2, 1.4)
    p.save('spring/fisherman-body')
    p = face(Picture(), 0, -134, 29, 3, asleep=True)
    p.paper(cut('-15,-121! 3,-117 21,-121! 20,-100 6,-78! -8,-96'), '#fdf8ee', 2, 1.6)
    p.line([(-7, -123), (3, -120), (13, -123)], '#fdf8ee', 6)
    p.line([(-14, -143), (-5, -145)], '#fdf8ee', 4).line([(11, -145), (20, -143)], '#fdf8ee', 4)
    hat(p, 0, -153, 58, '#d9b06a').save('spring/fisherman-head', joint=(0, -112))
    def rod(p, x, y):
        p.line([(x - 30, y + 20), (x + 60, y - 46), (x + 182, y - 110)], '#8f7a3f', 5)
        p.line([(x + 182, y - 110), (x + 188, y - 50), (x + 186, y + 26)], '#fffaf0', 1.8, .9)
        p.paper(disc(x + 186, y + 30, 7, 9), '#e0523f', 2, 1.4)
    arm('#6f9296', 14, -88, 14, 46, rod).save('spring/fisherman-arm', joint=(14, -88))


def girl():
    p = legs(Picture(), '#fbe3cf', 30, 12, '#c8503f')
    p.paper(cut('-42,-24! -26,-60 -16,-98 16,-98 26,-60 42,-24! 0,-14'), '#f29aa5', 4, 2.2)
    p.flat(cut('4,-16! 6,-60 16,-96 26,-58 40,-25!'), '#e58592')
    for x in (-24, -8, 8, 24): p.flat(disc(x, -32 + abs(x) * .1, 4.5), '#fff1e0')
    p.line([(-22, -68), (0, -63), (22, -68)], '#fff1e0', 6).save('spring/girl-body')
    p = Picture()
    for side in (-1, 1):
        p.paper(disc(side * 30, -146, 15), '#3f2f38', 3, 2)
        p.line([(side * 28 - 8, -136), (side * 28 + 8, -134)], '#e0523f', 5)
    p.paper(disc(0, -124, 33, 32), '#3f2f38', 3, 2)
    face(p, 0, -118, 27)
    p.paper(cut('-29,-118! -30,-146 0,-158 30,-146 29,-118! 18,-136 4,-139! -10,-134'), '#4a3842', 2, 1.6)
    p.save('spring/girl-head', joint=(0, -94))
    arm('#f29aa5', 18, -84, -52, 42).save('spring/girl-arm-up', joint=(18, -84))
    arm('#f29aa5', -18, -84, 120, 36).save('spring/girl-arm', joint=(-18, -84))


def boy_on_buffalo():
    hide = '#75747f'
    p = Picture()
    for x, tone in ((-92, .2), (78, .2)): p.paper(box(x, -66, 26, 72, 6), dark(hide, tone), 3, 1.8)
    p.paper(cut('-140,-104 -120,-166 -40,-172 60,-166 122,-148 134,-96 108,-52 20,-42 -90,-46 -132,-62'), hide, 6, 2.6)
    p.flat(cut('-126,-74 -40,-66 60,-66 128,-92 108,-54 20,-44 -90,-48'), dark(hide, .14))
    p.flat(cut('-116,-140 -60,-164 10,-162 -50,-146'), light(hide, .18))
    for x in (-118, 52):
        p.paper(cut([(x, -78, 1), (x + 32, -78, 1), (x + 28, 4, 1), (x + 3, 4, 1)]), hide, 4, 2)
        p.paper(box(x + 1, -8, 30, 12, 3), '#4f4c58', 2, 1.2)
    p.paper(cut('-70,-172 -10,-182 52,-172! 46,-118! 0,-110 -62,-118!'), '#dd6b4d', 4, 2)
    for x in range(-56, 45, 17): p.flat(disc(x, -126, 4), '#fbe3b8')
    p.save('spring/buffalo-body')
    Picture().paper(cut('-4,-4! 30,14 38,70 32,98! 24,70 18,26').move(118, -142), dark(hide, .1), 3,
                    1.6).paper(disc(150, -40, 9, 15), '#4f4c58', 2, 1.2).save('spring/buffalo-tail', joint=(120, -138))
    p = Picture()
    p.paper(cut('-170,-164 -250,-172 -262,-220! -230,-196 -168,-186!'), '#d8cdb8', 4, 2)
    p.paper(cut('-140,-164 -66,-186 -62,-232! -90,-200 -148,-186!'), '#d8cdb8', 4, 2)
    p.paper(leaf(-184, -150, 46, 26, 168), dark(hide, .12), 3, 1.6)
    p.paper(leaf(-128, -152, 46, 26, 8), dark(hide, .12), 3, 1.6)
    p.paper(cut('-196,-160 -156,-182 -116,-160 -124,-110 -130,-84 -156,-74 -182,-84 -188,-110'), light(hide, .07), 5,
            2.4)
    p.paper(disc(-156, -88, 31, 21), '#b3a6a6', 2, 1.8)
    for side in (-1, 1):
        p.flat(disc(-156 + side * 11, -90, 4, 5), INK).flat(disc(-156 + side * 21, -132, 4.6, 5.6), INK)
        p.flat(disc(-157 + side * 21, -134, 1.6), '#ffffff')
    p.line([(-164, -78), (-156, -75), (-148, -78)], INK, 2.5)
    p.paper(puff(-156, -172, 18, 11, 6, .12, 3), '#5b5963', 2, 1.4).save('spring/buffalo-head', joint=(-120, -130))
    p = Picture()
    p.paper(cut('-22,-180! -18,-160 26,-158 30,-128! 14,-122! -2,-142 -30,-148'), '#e8c178', 3, 1.8)
    p.paper(disc(22, -120, 11, 8), SKIN, 2, 1.3)
    p.paper(cut('-26,-164! -24,-204 -12,-226 12,-226 24,-204 26,-164! 0,-160'), '#6fa9a0', 4, 2.2)
    p.line([(-12, -224), (0, -208), (12, -224)], '#fff4e2', 5).save('spring/boy-body', joint=(0, -200))
    p = Picture()
    p.paper(disc(0, -254, 29, 28), '#3f2f38', 3, 2)
    face(p, -2, -248, 26, -2)
    p.paper(cut('-28,-252! -26,-276 0,-286 26,-274 26,-250! 10,-264 -10,-264'), '#4a3842', 2, 1.5)
    p.paper(disc(2, -290, 9), '#4a3842', 2, 1.4).save('spring/boy-head', joint=(0, -228))
    p = Picture().line([(-46, -232), (12, -222)], '#a9cf6c', 7).line([(-36, -230), (-35, -230)], '#5d8a44', 4)
    p.line([(-22, -228), (-21, -228)], '#5d8a44', 4).save('spring/boy-flute', joint=(-12, -225))
    p = Picture()
    p.paper(cut('20,-212! 26,-190 4,-208 -10,-218! -8,-228! 10,-224'), '#7fb9b0', 2, 1.6)
    p.paper(disc(-12, -225, 8), SKIN, 2, 1.3).save('spring/boy-arm', joint=(20, -208))


def make(): farmer(), fisherman(), girl(), boy_on_buffalo()
