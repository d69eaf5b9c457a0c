"""What the player carries in spring: clear at 96 px, at home in the scene. Every picture is about 1.3 units wide."""
import math
from paper import *
from spring_animals import eye
from spring_plants import blossom

INK, WOOD, RED, GOLD = '#4a3034', '#b98052', '#d9503f', '#f4c04a'


def ox(clay, horn, snout, cloth, flower, heart):
    p = Picture()
    for x in (-34, 24): p.paper(box(x, 22, 18, 34, 6), dark(clay, .12), 3, 1.8)
    p.paper(cut('-10,-22 36,-26 60,0 56,34 20,42 -34,38 -40,4'), clay, 4, 2.4)
    p.line([(58, 2), (68, 14), (66, 32)], dark(clay, .1), 6)
    p.paper(cut('-62,-26! -74,-58! -44,-42!'), horn, 3, 1.6)
    p.paper(cut('-20,-42! 8,-60! 0,-26!'), horn, 3, 1.6)
    p.paper(cut('-62,-26 -32,-46 -2,-24 -8,14 -32,26 -56,12'), light(clay, .12), 4, 2.4)
    p.paper(disc(-32, 10, 19, 12), snout, 2, 1.6)
    for x in (-39, -25): p.flat(disc(x, 10, 3, 4), INK)
    eye(eye(p, -47, -14), -17, -14)
    p.paper(cut('10,-26 36,-30 44,-26! 42,8! 8,8!'), cloth, 2, 1.6)
    return blossom(p, 26, -10, 10, flower, heart)


def tools():
    p = Picture().paper(cut('-44,60! -54,52! 26,-42! 36,-34!'), WOOD, 4, 2)
    p.paper(cut('-6,-50! 4,-62! 64,-12! 55,-1!'), '#8f6242', 4, 2)
    for i in (0, 1, 2, 4):
        p.paper(cut([(-4, 4, 1), (4, 4, 1), (2, -25, 1), (-2, -25, 1)]).turn(40).move(7 + i * 12.4, -54 + i * 10.2),
                '#a8b6ba', 2.5, 1.4)
    p.save('items/Rake')
    p = Picture()
    p.paper(cut('-44,52 -50,10 -26,-22 -20,-36! 20,-36! 28,-22 50,10 44,52 0,60'), '#dcb98a', 5, 2.4)
    p.flat(cut('8,56 30,30 26,-18 50,10 44,52'), '#c79f6d')
    p.paper(cut('-28,-58! -12,-50 0,-60 14,-50 30,-57! 20,-32! -20,-32!'), '#e9cda3', 3, 2)
    p.line([(-22, -32), (0, -28), (22, -32)], RED, 7)
    p.paper(leaf(0, 38, 44, 24, -90, 0), '#8fbe5e', 3, 2).line([(0, 34), (0, 4)], '#e6efb4', 2.5)
    for x, y, a in ((-54, 54, 20), (-36, 64, -20), (52, 58, -30)):
        p.paper(leaf(x - 9, y, 20, 12, a, 0), '#fbe7b2', 2.5, 1.5)
    p.save('items/Seed')
    ox('#a8704c', '#f0dcb8', '#d9a67c', RED, '#fbe3b8', GOLD).save('items/MudCow')
    for name in ('Bucket', 'Bucket_full'):
        p = Picture().paper(cut('-48,58! -52,-14! 48,-14! 44,58!'), '#c08a59', 5, 2.4)
        for x in (-26, 0, 24): p.line([(x * 1.06, -10), (x, 54)], dark('#c08a59', .2), 3)
        p.paper(disc(0, -14, 52, 13), '#8a5c3e', 2, 2)
        if name == 'Bucket':
            p.flat(disc(0, -12, 44, 9), '#5f3f30').flat(cut('-44,-12 0,-3 44,-12 30,-5 0,-2 -30,-5'), '#7a5340')
        else:
            p.flat(disc(0, -11, 44, 9), '#7cc0c4').flat(disc(-12, -13, 20, 3), '#d5efe6')
        for y in (6, 40): p.line([(-49, y), (0, y + 5), (47, y)], '#7b8a90', 6)
        p.line([(-48, -16), (-36, -56), (0, -68), (36, -56), (48, -16)], '#8f7a5c', 6).save(f'items/{name}')
    for name in ('Torch', 'FireTorch'):
        p = Picture().paper(cut('-10,66! -17,-6! 17,-6! 8,66!'), WOOD, 4, 2)
        p.paper(cut('-24,-2! -20,-22! 20,-22! 24,-2! 0,4'), '#8f5c42', 3, 2)
        if name == 'Torch':
            for x, top in (-18, -80), (-9, -88), (0, -83), (9, -90), (18, -79): p.line([(x * .8, -50), (x * 1.25, top)], '#d9b36a', 5)
            p.paper(cut('-19,-20! -22,-66! 22,-66! 19,-20!'), '#5c4a44', 4, 2.2)
            for y in (-32, -44, -56): p.line([(-21, y - 3), (21, y + 3)], '#8c7566', 3.5)
        else:
            p.paper(cut('-30,-20 -34,-46 -10,-74! -6,-56 8,-86! 32,-50 28,-20 0,-10'), '#ee6f3e', 4, 2.2)
            p.paper(cut('-18,-18 -18,-40 0,-60! 18,-38 16,-18 0,-12'), '#f9b046', 2, 1.5)
            p.flat(cut('-9,-18 -8,-30 2,-42! 9,-28 7,-17 0,-14'), '#fff0b4')
        p.line([(-16, 16), (13, 22)], '#f4c04a', 4).line([(-14, 26), (12, 32)], '#f4c04a', 4).save(f'items/{name}')
    p = Picture()
    for side in (-1, 1):
        p.paper(cut([(side * 4, 4, 1), (side * 14, 0), (side * 40, 38), (side * 36, 62), (side * 20, 64), (side * 22, 44)]),
                RED, 4, 2.2)
        p.paper(cut([(-side * 5, 8, 1), (side * 7, 4, 1), (-side * 12, -66, 1), (-side * 24, -50)]), '#b9c6ca', 3, 1.8)
    p.paper(disc(0, 6, 8), GOLD, 2, 1.4).save('items/S_GardenShears')


def flowers():
    def bloom(p, x, y, r, petals, tone, heart, length=1.05, width=.78):
        for i in range(petals):
            p.paper(leaf(x, y, r * length, r * width, 360 / petals * i - 90, 0), tone, 2, 1.6)
        p.paper(disc(x, y, r * .26), heart, 1.5, 1.2)
    p = Picture().line([(-58, 56), (-20, 22), (30, -4), (58, -46)], '#8a5a40', 7)
    for x, y, a in ((34, -8, -80), (-34, 34, 30)): p.paper(leaf(x, y, 34, 14, a), '#97c45f', 2, 1.4)
    bloom(p, -8, 6, 38, 5, '#f9bccb', '#d9506a'), bloom(p, 38, -40, 25, 5, '#fbd3dc', '#d9506a')
    p.save('items/S_PeachFlower')
    p = Picture().line([(-6, 68), (0, 24), (-4, -20)], '#6fa14e', 6)
    for x, y, a in ((-4, 44, 20), (-4, 30, 160)): p.paper(leaf(x, y, 48, 22, a), '#7db055', 3, 1.6)
    bloom(p, 0, -16, 46, 5, '#f9c63a', '#d98a2a', 1.02, .9)
    p.line([(-6, -20), (0, -34)], '#fff0b4', 3).save('items/S_GloveFlower')
    p = Picture().line([(6, 68), (0, 30), (4, -4)], '#5d8f4a', 6)
    for x, y, a in ((4, 52, -150), (2, 40, -24)): p.paper(leaf(x, y, 44, 22, a), '#7db055', 3, 1.6)
    for x, y, a in ((8, 56, -30), (1, 26, 200)): p.flat(leaf(x, y, 10, 5, a, 0), '#5d8f4a')
    for r, tone in ((44, '#e0607e'), (33, '#ee8299'), (22, '#f6a9b8'), (11, '#fbd0d8')):
        p.paper(puff(2, -24, r, r * .92, 5 if r > 25 else 4, .16, r), tone, 2.5, 1.8)
    p.save('items/S_Rose')
    p = Picture()
    for a, long in ((-160, 54), (-128, 62), (-96, 66), (-60, 62), (-22, 54)):
        p.paper(leaf(0, 26, long, 22, a), '#7db055' if a % 5 else '#8fbe5e', 3, 1.8)
        for t in (.4, .65):
            x, y = long * t * math.cos(math.radians(a)), 26 + long * t * math.sin(math.radians(a))
            p.flat(disc(x, y, 4), '#a9d15f')
    p.line([(0, 26), (2, -40), (8, -66)], '#6fa14e', 4)
    for x, y in ((8, -68), (-4, -60), (16, -58), (6, -52)): p.paper(disc(x, y, 6.5), '#fffaf0', 1.5, 1)
    p.paper(cut('-14,24! 14,24! 4,66! -3,68!'), '#f3e6cc', 3, 1.6).save('items/S_Potherb')
    p = Picture().paper(cut('-60,-4! 60,-4! 46,44 20,58 -20,58 -46,44'), '#dcb98a', 5, 2.4)
    p.flat(cut('18,57 42,42 54,-3! 60,-4! 46,44'), '#c79f6d').paper(disc(0, -4, 60, 17), '#f0dcb8', 2, 2)
    p.flat(disc(0, -2, 51, 12), '#c9508a').flat(disc(-14, -5, 22, 4), '#e48ab2')
    for x, y, a, tone in ((-20, -2, 20, '#f9bccb'), (14, 1, -30, '#f9c63a'), (30, -5, 10, '#97c45f')):
        p.paper(leaf(x, y, 22, 12, a, 0), tone, 1.5, 1)
    p.line([(34, -10), (50, -62)], WOOD, 7).save('items/S_NaturalDye')


def food():
    def shroom(p, x, y, r, tone):
        p.paper(cut([(x - r * .28, y, 1), (x - r * .36, y + r * .9), (x + r * .36, y + r * .9), (x + r * .28, y, 1)]),
                '#f6e4c6', 3, 1.8)
        p.paper(cut([(x - r, y + 6), (x - r * .72, y - r * .56), (x, y - r * .8), (x + r * .72, y - r * .56),
                     (x + r, y + 6), (x, y + r * .22)]), tone, 4, 2.2)
        p.flat(cut([(x - r * .6, y - r * .2), (x - r * .3, y - r * .56), (x + r * .1, y - r * .6),
                    (x - r * .2, y - r * .3)]), light(tone, .35))
        for k in range(4):
            p.line([(x + r * (.36 * k - .5) - 5, y - r * .2 - 3), (x + r * (.36 * k - .5) + 4, y - r * .1)], '#f3d6ac',
                   3.5)
    p = Picture()
    shroom(p, 28, 12, 38, '#8c5a42'), shroom(p, -16, -8, 50, '#a66e4e')
    p.save('items/Shiitake')
    p = Picture().line([(4, -44), (8, -60), (18, -70)], '#8a5a40', 6)
    p.paper(leaf(10, -58, 40, 20, -12), '#8fbe5e', 3, 1.8)
    p.paper(cut('0,-48 22,-36 28,-8 48,20 34,56 0,64 -34,56 -48,20 -28,-8 -20,-36'), '#e8cf62', 5, 2.6)
    p.flat(cut('10,58 34,30 28,-4 48,20 34,56'), '#d3b44e').flat(disc(-22, 16, 9, 17).turn(20, -22, 16), '#fbf0b0')
    for x, y in ((2, 30), (16, 8), (-4, -14), (10, 44), (-12, 46)): p.flat(disc(x, y, 2.4), '#b8923f')
    p.save('items/Pear')
    p = Picture().paper(puff(2, 38, 58, 24, 12, .14, 3), '#c99b54', 4, 2)
    p.paper(cut([(0, -62), (33, -18), (26, 28), (0, 40), (-26, 28), (-33, -18)]).turn(8), '#fffaf0', 4, 2.4).flat(disc(-8, -22, 7, 13), '#ffffff', .9)
    p.flat(cut('20,-28 32,-8 24,26 4,38 18,10'), '#f1e2cb')
    p.paper(cut('-56,28! -28,40 0,34 28,40 58,26! 46,56 0,66 -44,56'), '#dcb268', 3, 2)
    for x in (-36, -16, 4, 24, 42): p.line([(x - 8, 42), (x + 8, 56)], '#b98a45', 3)
    p.save('items/Egg')
    p = Picture()
    for a, long, tone in ((-128, 54, '#6fa14e'), (-62, 54, '#7db055'), (-96, 66, '#97c45f')):
        p.paper(leaf(24, -32, long, 24, a + 10), tone, 3, 1.8)
    p.paper(cut('4,-40 34,-36 44,-8 22,26 -22,54 -58,64! -40,32 -24,-8'), '#fffaf0', 5, 2.6)
    p.flat(cut('44,-8 22,26 -22,54 -56,63! -10,36 20,8 32,-24'), '#eadfd0')
    p.flat(cut('4,-40 34,-36 42,-18 20,-24 -8,-22'), '#cfe3a0')
    for line in ([(-22, 10), (-8, 14)], [(-30, 30), (-18, 32)], [(8, 14), (20, 18)]): p.line(line, '#d3c3ae', 3)
    p.save('items/Mooli')
    p = Picture().paper(cut('-6,-4! 4,-6! 20,66! 11,69!'), '#f3dfc0', 3, 1.6)
    p.paper(disc(-6, -22, 42), '#f28a8f', 5, 2.6)
    spiral = [(-6 + (36 - t * 1.9) * math.cos(t * .7), -22 + (36 - t * 1.9) * math.sin(t * .7)) for t in range(18)]
    p.line(spiral, '#fff4e2', 7).paper(cut('6,18! -18,6! -20,32! 6,22! 30,34! 28,8!'), GOLD, 3, 1.6)
    p.save('items/Lollipop')
    p = Picture().paper(cut('-46,4! 46,4! 36,50 16,62 -16,62 -36,50'), '#f4ece0', 5, 2.4)
    p.flat(cut('14,60 32,40 38,6! 46,4! 36,50'), '#d9cdbf')
    p.paper(disc(0, 4, 46, 13), '#fffaf0', 2, 2).flat(disc(0, 6, 38, 9), '#a5c25c')
    p.flat(disc(-8, 4, 18, 3.6), '#cfe08c').paper(leaf(4, 8, 22, 11, -14), '#6fa14e', 1.5, 1)
    p.paper(leaf(-14, 42, 30, 15, -40), '#8fbe5e', 0, 1).paper(leaf(-12, 42, 24, 13, -128), '#6fa65a', 0, 1)
    for x in (-18, 6): p.line([(x, -14), (x + 9, -28), (x - 2, -42), (x + 8, -58)], '#fffaf0', 5, .9)
    p.save('items/GreenTea')
    p = Picture()
    for x, y, r in ((-28, 20, 36), (30, 22, 36), (0, -14, 40)):
        p.paper(disc(x, y, r, r * .86), '#b9d88b' if r < 40 else '#cde6a0', 4, 2.2)
        p.flat(disc(x - r * .25, y - r * .3, r * .42, r * .24), '#eaf4c8').flat(disc(x, y - r * .1, r * .16), '#8a5a40')
    p.paper(cut('-68,44! 68,44! 54,62! -54,62!'), '#d8b081', 4, 2)
    for x in (-40, -14, 14, 40): p.line([(x, 47), (x * .94, 59)], '#a97f52', 3)
    p.save('items/StickyRiceBun')


def roast():
    """Golden and crackling, on a plate with a blue rim."""
    p = Picture().paper(disc(0, 42, 78, 20), '#f7f0e2', 4, 2.4).flat(disc(0, 40, 68, 14.5), '#7fa6bd').flat(disc(0, 40, 63, 12.5), '#fbf6ea')
    for x, a in ((-56, 200), (56, -20), (-44, 168)): p.paper(leaf(x * .82, 42, 30, 15, a), '#7db055', 2, 1.4)
    p.paper(cut('-58,26 -54,-12 -24,-38 16,-40 48,-20 58,14 44,40 0,48 -42,44'), '#d98843', 4, 2.4)
    p.flat(cut('-50,24 -30,38 10,40 46,24 40,40 0,47 -40,42'), '#b9682f')
    p.line([(46, -18), (68, -44)], '#fbf3e0', 9)
    for x, y in ((64, -50), (75, -43)): p.paper(disc(x, y, 7), '#fffaf0', 1.5, 1.4)
    p.paper(cut('-4,14 10,-14 36,-28 56,-28! 58,-12 46,14 22,32 2,30'), '#e39a50', 3, 2.2)
    p.paper(cut('-48,2 -30,-12 -10,-4 -12,14 -32,22 -46,16'), '#e39a50', 3, 2)
    p.flat(cut('-34,-22 -12,-34 8,-33 -6,-26 -24,-16'), '#f8cf8c').flat(cut('16,-6 32,-18 42,-18 28,-6 18,4'), '#f8cf8c').save('items/Chicken')


def alive():
    navy = '#3f4f70'
    p = Picture().paper(cut('14,10! 62,26! 40,32! 52,60! 4,28!'), navy, 4, 2)
    p.paper(cut('-2,4! 20,-28 64,-56! 60,-10 22,22!'), '#52658c', 4, 2)
    p.paper(cut('-56,-20 -32,-40 0,-20 30,16! 8,30 -28,14'), navy, 4, 2.2)
    p.flat(cut('-48,-10 -26,2 22,18! 6,28 -28,13'), '#fff4e2').flat(disc(-42, -14, 10, 7), '#e06a4c')
    p.paper(cut('-14,-2! -30,-38 -24,-70! 6,-44 12,8!'), '#64789f', 4, 2)
    p.paper(cut('-55,-24! -72,-18! -54,-14!'), INK, 2, 1)
    eye(p, -37, -25, 4).save('items/Swallow')
    p = Picture().paper(cut('-44,48! -46,8 -14,-36 44,-62! 48,-20 20,26 -20,46!'), '#41527f', 5, 2.4)
    p.flat(cut('-40,44! -10,0 44,-60! 48,-20 20,26 -20,46!'), '#2c3a60')
    p.line([(-34, 14), (-8, -22), (24, -46)], '#6f8cc0', 4)
    for x, y, a in ((34, 6, 205), (8, 36, 215), (-46, 6, 20)): p.flat(leaf(x, y, 22, 6, a, 0), '#8ea3cc')
    p.line([(-60, 68), (-30, 26), (42, -58)], '#f3e6cc', 4.5).save('items/Feather')
    p = Picture().paper(cut('-40,26! 40,26! 30,62! -30,62!'), '#cf7f56', 4, 2.2)
    p.paper(box(-46, 16, 92, 16, 5), '#e09a6e', 3, 2)
    p.line([(0, 18), (-2, -10), (2, -40)], '#8a6a45', 7)
    for a, long, y, tone in ((-158, 46, -4, '#7db055'), (-24, 48, -12, '#8fbe5e'), (-138, 44, -28, '#97c45f'),
                             (-40, 42, -34, '#a9d15f'), (-92, 40, -36, '#c3dd84')):
        p.paper(leaf(0, y, long, 25, a), tone, 3, 1.8)
    p.save('items/Sapling')
    p = Picture()
    for a in (-86, -52): p.paper(leaf(22, -6, 54, 28, a, 0), '#eaf6f2', 2, 1.4)
    p.paper(disc(0, 18, 50, 34), '#8cbf7a', 5, 2.4).flat(disc(-8, 10, 32, 18), '#a9d28c')
    for x in (2, 22): p.line([(x, -12), (x + 5, 18), (x, 47)], '#5d9152', 5)
    p.paper(disc(-36, 10, 26, 25), '#c3e09a', 4, 2.2)
    for x in (-46, -27): p.line([(x - 6, 8), (x, 12), (x + 6, 8)], INK, 3.2)
    p.flat(disc(-52, 18, 5, 3.5), '#f4a58f').flat(disc(-22, 18, 5, 3.5), '#f4a58f')
    p.line([(-40, 20), (-37, 22), (-34, 20)], INK, 2.6).line([(-44, -14), (-52, -30)], '#5d9152', 3.5)
    p.line([(-30, -14), (-28, -32)], '#5d9152', 3.5)
    for x, y, r in ((-8, -40, 8), (2, -62, 11)):
        p.line([(x - r, y - r * .7), (x + r * .6, y - r * .7, 1), (x - r, y + r * .7, 1), (x + r * .6, y + r * .7)],
               '#7d79b8', 4.5)
    p.save('items/SleepBug')


def paper_things():
    p = Picture()
    p.paper(cut([(62 * math.cos(i * math.pi / 12) * (1 if i % 2 else .93),
                  62 * math.sin(i * math.pi / 12) * (1 if i % 2 else .93)) for i in range(24)]), '#dd4436', 5, 2)
    cream = '#fff1dc'
    for i in range(16):
        a = math.radians(i * 22.5 + 11.25)
        p.flat(leaf(0, 0, 11, 8, i * 22.5 + 11.25, 0).move(46 * math.cos(a), 46 * math.sin(a)), cream)
    spring_word(p, cream).save('items/Papercut')
    Picture().add(swallow_kite('#e8695c', '#f2795a', '#f9c35c', '#79b8b4'), 0, 0, .8).save('items/Kate')


def spring_word(p, tone):
    """The character for spring, as scissors cut it."""
    for x, y, wide in ((0, -28, 21), (0, -17, 17), (0, -5, 31)):
        p.flat(cut([(x - wide, y - 2.4, 1), (x + wide, y - 3.6, 1), (x + wide + 2, y + 2.6, 1), (x - wide, y + 3, 1)]), tone)
    p.flat(cut('-4,-40! 4,-39! 1,-8 -12,12 -34,23! -36,18! -18,4 -7,-12'), tone)
    p.flat(cut('3,-6! 12,-6! 20,6 37,15! 33,23! 14,12'), tone)
    for x, y, w, h in ((-14, 7, 6, 32), (8, 7, 6, 32), (-14, 7, 28, 5.5), (-14, 20, 28, 5), (-14, 33.5, 28, 5.5)):
        p.flat(box(x, y, w, h), tone)
    return p


def swallow_kite(wing, body, mark, spot):
    p = Picture()
    for side in (-1, 1):
        p.paper(cut([(side * 6, -14, 1), (side * 50, -44), (side * 96, -20, 1), (side * 62, -12), (side * 30, 18, 1)]), wing, 3, 2)
        p.paper(cut([(side * 24, -16), (side * 52, -32), (side * 74, -20), (side * 46, -8)]), mark, 1.5, 1.2).flat(disc(side * 50, -20, 6), spot)
        p.paper(cut([(side * 2, 24, 1), (side * 12, 30), (side * 34, 82, 1), (side * 14, 62)]), wing, 2, 1.6)
    p.paper(cut('-14,-34 0,-46 14,-34 18,4 8,36 0,42 -8,36 -18,4'), body, 3, 2).paper(disc(0, 2, 10, 16), '#fdf3e2', 1.5, 1.2)
    for side in (-1, 1): p.flat(disc(side * 6, -30, 4), '#fffaf0').flat(disc(side * 6, -30, 2), INK)
    return p.paper(cut('-4,-24! 4,-24! 0,-15!'), '#f4c04a', 1, 1)


def tokens():
    """Six wooden counters, one for each solar term of spring, told apart by colour and by what is painted on."""
    def rain(p):
        for x, y in ((-18, -12), (2, -20), (20, -8), (-8, 12), (12, 16)):
            p.paper(cut([(x, y - 11, 1), (x + 7, y + 4), (x, y + 10), (x - 7, y + 4)]), '#eaf6f2', 1.5, 1)
    def sprout(p):
        p.line([(0, 26), (0, -4)], '#f2f6d4', 6).paper(leaf(0, -2, 32, 19, -36), '#f2f6d4', 1.5, 1)
        p.paper(leaf(0, -2, 32, 19, -144), '#dcebb0', 1.5, 1)
    def bolt(p): p.paper(cut('8,-30! -20,6! -3,6! -9,31! 20,-8! 3,-8!'), '#fff0b4', 2, 1.4)
    def day_and_night(p):
        p.paper(leaf(-20, 24, 66, 42, -50, 0), '#fff4d0', 2, 0)
        p.flat(cut([(-20, 24, 1), (-20 + 66 * .643, 24 - 66 * .766, 1), (14, 16)]), '#3d4f7c')
        p.line([(-28, 33), (20, -22)], '#e88b9c', 3).line([(-31, 38), (-22, 27)], '#fff4d0', 4.5).flat(disc(10, 8, 2.6), '#fff4d0').flat(disc(2, 15, 1.8), '#fff4d0')
    def flower(p):
        for i in range(5): p.paper(leaf(0, 0, 32, 25, i * 72 - 90, 0), '#fff4f2', 1.5, 1.2)
        p.flat(disc(0, 0, 8), '#e8798c')
        for i in range(5): p.flat(disc(12 * math.cos(i * 1.2566 - .94), 12 * math.sin(i * 1.2566 - .94), 2), '#e8798c')
    def thumbs(p):
        for x, y, turn in ((-15, -11, -20), (15, -9, 18), (0, 17, 4)):
            for r in (14, 9.6, 5.2):
                ridge = [(x + r * .78 * math.cos(a), y + r * math.sin(a)) for a in (2.2, 3.14, 4.1, 4.71, 5.3, 6.28, 7.2)]
                p.line([tuple(cut([q]).turn(turn, x, y).corners[0][0]) for q in ridge], '#8f5c2e', 2.5)
            p.line([(x, y - 1), (x, y + 7)], '#8f5c2e', 2.5)
    for number, (tone, draw) in enumerate((('#7fb55a', sprout), ('#5c9fb8', rain), ('#8b78b8', bolt),
                                           ('#e88b9c', day_and_night), ('#57a08a', flower), ('#e2a04a', thumbs)), 1):
        p = Picture().paper(disc(0, 0, 58), '#d9b07c', 6, 2.6).paper(disc(0, 0, 46), tone, 0, 2)
        p.flat(disc(0, 0, 40), dark(tone, .08))
        for i in range(12): p.flat(disc(52 * math.cos(i * math.pi / 6), 52 * math.sin(i * math.pi / 6), 2.4), '#9a7048')
        draw(p)
        p.save(f'items/Token{number}')


def make(): tools(), flowers(), food(), roast(), alive(), paper_things(), tokens()
