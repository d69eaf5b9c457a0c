"""Spring: sky, mountains, ground, fields and water. Long pieces are 20.01 units wide and repeat every 20."""
import math, random
from paper import *

TILE = 2000


def wave(seed, height):
    """A line that meets itself after one tile."""
    dice = random.Random(seed)
    parts = [(k, height / k**.9 * dice.uniform(.6, 1), dice.uniform(0, 6.3)) for k in (1, 2, 3, 5)]
    return lambda x: sum(a * math.sin(k * x * 2 * math.pi / TILE + p) for k, a, p in parts)


def below(line, top, bottom, step=50):
    points = [(x, top + line(x)) for x in range(-200, TILE + 201, step)]
    return cut([points[0] + (1, )] + points[1:-1] + [points[-1] + (1, ), (TILE + 200, bottom, 1), (-200, bottom, 1)])


def land(picture, line, top, colour, lift=13, shade=.05):
    """A sheet that reaches over the tile's edge by a hair; its shadow does not, or the seam would show."""
    sheet = below(line, top, 900)
    picture.shadow(sheet, lift, shade, -.3, lambda x, y: (min(max(x, 0), TILE), y))
    return picture.paper(sheet, colour, 0, 2.4)


def tile(picture, name, top, bottom): picture.save(name, view=(0, top, TILE + 1, bottom))


def sky(season, top, *bands):
    """A plain sheet to stretch, and long sheets that change colour towards the horizon."""
    Picture().flat(box(0, 0, 100, 100), top).save(f'{season}/sky', view=(0, 0, 100, 100))
    for i, colour in enumerate(bands, 1):
        tile(land(Picture(), wave(i * 7, 42), 0, colour, 12, .018), f'{season}/sky-band-{i}', -110, 500)


def sun():
    sun = Picture()
    for r, colour in ((330, '#fde3c9'), (255, '#fdd2b2'), (182, '#fabb98'), (118, '#f49d7c')):
        sun.paper(disc(0, 0, r), colour, 9, 2.5, .03)
    sun.save('spring/sun')


def cloud(name, lobes, curls):
    """A lucky cloud: flat foot, round heads, and a curl cut into some of them."""
    p = Picture()
    for x, y, r, tone in lobes:
        p.paper(disc(x, y, r), tone, 5, 2, .03)
    left, right = min(l[0] - l[2] for l in lobes), max(l[0] + l[2] for l in lobes)
    p.paper(box(left - 46, 4, right - left + 60, 30, 15), '#fffaf0', 5, 2, .03)
    p.paper(box(left + 40, 27, right - left + 50, 22, 11), '#fdeedd', 5, 2, .03)
    for x, y, r in curls:
        spiral = [(x + r * (1 - t / 15) * math.cos(t * .62 + 2.6), y + r * (1 - t / 15) * math.sin(t * .62 + 2.6))
                  for t in range(13)]
        p.line(spiral, '#f3c4a8', 4)
    p.save(name)


def mountains(name, colour, height, wide, count, seed, mist='#fff1dc'):
    """Steep paper peaks, each of three sheets, that stand in mist."""
    def peak(p, x, w, h, seed):
        dice = random.Random(seed)
        side = [dice.uniform(-.05, .05) for _ in range(7)]
        for k, (size, tone) in enumerate(((1, 0), (.74, .16), (.47, .32))):
            outline = [(-.62, .35, 1), (-.5, 0), (-.36 + side[0], -.42), (-.2 + side[1], -.82 + side[2]),
                       (0 + side[3], -1),
                       (.17 + side[4], -.86 + side[5]), (.33 + side[6], -.45), (.5, -.02), (.62, .35, 1)]
            shape = cut([(x - w * .05 * k + a[0] * w * (size * .85 + .15), 60 + a[1] * h * size) + a[2:]
                         for a in outline])
            p.paper(shape, mix(colour, mist, tone), 8, 2, .028)

    p, dice = Picture(), random.Random(seed)
    peaks = [(i * TILE / count + dice.uniform(-40, 40), wide * dice.uniform(.75, 1.2), height * dice.uniform(.42, 1))
             for i in range(count)]
    dice.shuffle(peaks)
    for i, (x, w, h) in enumerate(peaks):
        for shift in (-TILE, 0, TILE):
            if -400 < x + shift < TILE + 400: peak(p, x + shift, w, h, i + seed)
    for i, tone in enumerate((.5, .7)): land(p, wave(seed + i, 16), 18 + i * 34, mix(colour, mist, tone), 9, .022)
    tile(p, name, -height, 200)


def hill(name, colour, height, seed, woods, leaves, odd_leaves, lit='#f2efb4', deep='#5d9d6c'):
    """Rolling ground with lower sheets glued on it and small woods along the ridge."""
    p, line, dice = Picture(), wave(seed, height), random.Random(seed)
    for x in sorted(dice.uniform(0, TILE) for _ in range(woods)):
        r, tone = dice.uniform(17, 36), dice.choice(odd_leaves if dice.random() < .22 else leaves)
        for shift in (-TILE, 0, TILE):
            if -80 < x + shift < TILE + 80:
                y = line(x) - r * .55
                p.paper(puff(x + shift, y, r, r * 1.12, 7, .1, int(x)), tone, 4, 1.5, .035)
                p.flat(puff(x + shift - r * .2, y - r * .25, r * .55, r * .55, 6, .1, int(x) + 1), light(tone, .25))
    for i in range(4):
        sheet = wave(seed + i * 31, height * .35)
        land(p, lambda x: line(x) * (1 - i * .2) + sheet(x) * (i > 0), i * 75,
             mix(colour, lit if i % 2 else deep, .09 * i), 11, .04)
    tile(p, name, -height * 3 - 20, 420)


def meadow(name, colour, seed, deep='#5c9a4c', flowers=('#fff6e4', '#fbd2d0', '#fbe08e')):
    """Open ground, wide and quiet."""
    p, dice, line = Picture(), random.Random(seed), wave(seed, 26)
    land(p, line, 0, colour, 15, .055)
    p.flat(below(lambda x: line(x + 300) * .8, 120, 900), mix(colour, deep, .16))
    p.flat(below(lambda x: line(x + 700) * .8, 260, 900), mix(colour, deep, .3))
    for _ in range(70):
        x, y = dice.uniform(20, TILE - 20), dice.uniform(50, 480)
        for k in (-1, 0, 1):
            p.flat(leaf(x + k * 4, y, dice.uniform(12, 22), 4.5, -90 + k * 24, 0),
                   dice.choice((light(colour, .28), dark(colour, .1))), .8)
    for _ in range(26): p.flat(disc(dice.uniform(20, TILE - 20), dice.uniform(60, 480), 4, 3.4), dice.choice(flowers))
    tile(p, name, -80, 520)


def terraces():
    """Rice steps that hold the sky: lip, wall, water, over and over."""
    for name, seed, flip in (('spring/terraces-1', 4, 1), ('spring/terraces-2', 9, -1)):
        p, dice = Picture(), random.Random(seed)
        steps = 8
        for i in range(steps):
            y, w = -470 + i * 58, 250 + 78 * i**1.02
            shift = 30 * math.sin(i * 1.3 + seed)
            edge = [(-w, y + 95, 1), (-w * .82, y + 40), (-w * .5 + shift, y + 8), (-w * .12, y + 22 + shift * .4),
                    (w * .24 + shift, y - 6), (w * .6, y + 16 - shift * .3), (w * .86, y + 46), (w, y + 95, 1)]
            shape = cut(edge + [(w * .94, 130, 1), (-w * .94, 130, 1)]).scale(flip, 1)
            green = mix('#b5d873', '#7fb254', i / steps)
            p.paper(shape, light(green, .15), 6, 2.4, .045)
            p.flat(shape.move(0, 9), dark(green, .14))
            water = mix('#fbdcc6', '#a9d6cf', i / steps)
            p.flat(shape.move(0, 25).scale(.985, 1), dark(water, .12))
            p.flat(shape.move(0, 30).scale(.98, 1), water)
            for _ in range(6 + 3 * i):
                x = dice.uniform(-w * .74, w * .74)
                depth = y + 48 + 46 * (x / w)**2 + dice.uniform(0, 10)
                for k in (-1, 0, 1):
                    p.flat(leaf(x + k * 2, depth, 13 + i * .6, 3.4, -90 + k * 26, 0),
                           dice.choice(('#6ea653', '#8cbf5a')))
        p.save(name, view=(-840, -520, 840, 60))


def fields():
    """One bed of earth in every state it can be in; all the same size, so that one replaces the other."""
    def bed():
        p = Picture()
        p.paper(cut('-300,62! -252,-72! -120,-80 40,-76 252,-72! 300,62! 150,72 -150,74'), '#8a5a3c', 7, 2.5, .06)
        return p.flat(cut('-284,54! -242,-62! -100,-70 60,-66 242,-62! 284,54! 120,62 -140,62'), '#a06c48')

    rows = [(-48, .83), (-20, .89), (10, .95), (42, 1.01)]
    for state in ('bare', 'raked', 'sown', 'sprouts-small', 'sprouts-big'):
        p, dice = bed(), random.Random(6)
        if state == 'bare':
            for _ in range(30):
                x, y, r = dice.uniform(-235, 235), dice.uniform(-54, 50), dice.uniform(6, 15)
                p.paper(puff(x, y, r, r * .6, 5, .1, int(r * 99)), dice.choice(('#b27d55', '#94613f', '#a9734d')), 2, 1)
            for x, y in ((-170, -16), (60, 30), (150, -34)):
                for k in (-1, 0, 1): p.flat(leaf(x, y, 24, 6, -90 + k * 34, 0), '#9db55c')
        else:
            for y, s in rows:
                p.paper(cut([(-262 * s, y + 8, 1), (-240 * s, y - 9), (-80, y - 12), (90, y - 10), (240 * s, y - 9),
                             (262 * s, y + 8, 1), (100, y + 12), (-120, y + 11)]), '#b9825a', 3.5, 2)
                p.line([(-236 * s, y - 3), (-60, y - 6), (110, y - 4), (230 * s, y - 3)], '#cf9b70', 3, .7)
        for y, s in rows:
            for i in range(9):
                x = (i - 4) * 55 * s + dice.uniform(-6, 6)
                if state == 'sown':
                    p.flat(disc(x, y, 9, 4), '#8a5a3c').flat(leaf(x - 8, y - 2, 15, 8, -8, 0), '#fbe7b2')
                elif state == 'sprouts-small':
                    p.line([(x, y), (x, y - 13)], '#7fae4b', 3)
                    p.paper(leaf(x, y - 12, 16, 8, -28), '#a8d15f', 1.5, 1)
                    p.paper(leaf(x, y - 12, 16, 8, -152), '#c0de72', 1.5, 1)
                elif state == 'sprouts-big':
                    for angle, length, tone in ((-150, 30, '#79ad4c'), (-30, 30, '#6fa146'), (-118, 40, '#93c455'),
                                                (-64, 38, '#86b94f'), (-92, 46, '#b0d865')):
                        p.paper(leaf(x, y + 2, length, 11, angle), tone, 1.8, 1)
        p.save(f'spring/field-{state}', view=(-310, -112, 314, 90))


POND = cut('-420,0 -330,-92 -150,-118 60,-104 240,-128 400,-70 430,20 320,98 120,120 -110,108 -320,96')


def pond_water(picture):
    picture.flat(POND.scale(.94, .89).move(0, 3), '#4f9196').flat(POND.scale(.915, .83).move(3, 8), '#6db3b0')
    return picture.flat(POND.scale(.78, .64).move(-18, 12), '#86c6be').flat(POND.scale(.5, .36).move(-60, 6), '#a6d9cc')


def pond_stones():
    p, dice = Picture(), random.Random(2)
    for i in range(21):
        a = i * .3 + dice.uniform(-.08, .08)
        r = dice.uniform(11, 25)
        if 1.9 < a < 2.5 or 4.9 < a < 5.3: continue
        p.paper(puff(412 * math.cos(a), 6 + 108 * math.sin(a), r * 1.25, r * .8, 5, .06, i),
                dice.choice(('#d8cfba', '#c4bba9', '#e6dcc6')), 3, 2)
    return p


def water():
    p = Picture().paper(POND, '#c9d98b', 6, 2.5).flat(POND.scale(.965, .94), '#a98d63')
    pond_water(p).add(pond_stones()).save('spring/pond')
    shine = Picture()
    for x, y, w in ((-190, -30, 90), (-60, 22, 130), (120, -42, 80), (190, 30, 100), (10, -64, 50), (-230, 30, 46)):
        shine.flat(cut([(x - w / 2, y, 1), (x, y - 4), (x + w / 2, y, 1), (x, y + 4)]), '#f4fff4', .6)
    shine.save('spring/pond-shine')
    ring = Picture()
    for r, o in ((78, .35), (52, .55), (26, .8)):
        points = [(r * math.cos(a * .4), r * .36 * math.sin(a * .4)) for a in range(16)]
        ring.line(points + points[:1], '#f4fff4', 3.5, o)
    ring.save('season/ripple')

    def pad(r, tone):
        edge = [(0, 0, 1)] + [(r * math.cos(a), r * .46 * math.sin(a)) + ((1, ) if a in (.2, 6.0) else ())
                              for a in (.2, 1, 1.8, 2.6, 3.4, 4.2, 5, 6.0)]
        p = Picture().paper(cut(edge), tone, 4, 2)
        for a in (.9, 1.8, 2.7, 3.6, 4.5, 5.3):
            p.line([(0, 0), (r * .7 * math.cos(a), r * .32 * math.sin(a))], light(tone, .35), 2, .7)
        return p
    pad(58, '#5c9d63').save('spring/lotus-leaf')
    both = Picture().add(pad(44, '#4f8f5c'), 34, 8).add(pad(52, '#6aab69'), -30, -4, mirror=True)
    both.save('spring/lotus-leaves')
    lotus().save('spring/lotus')

    curve = [(-430, -165), (-300, -120), (-130, -112), (-20, -60), (60, 10), (210, 44), (330, 100), (430, 190)]
    def ribbon(width, x=0, y=0):
        far = [(a + x, b + y - width * (.5 + i * .05)) for i, (a, b) in enumerate(curve)]
        near = [(a + x, b + y + width * (.5 + i * .05)) for i, (a, b) in enumerate(curve)]
        return cut([far[0] + (1, )] + far[1:-1] + [far[-1] + (1, ), near[-1] + (1, )] + near[-2:0:-1] + [near[0] + (1,
                )])
    p = Picture().paper(ribbon(96), '#c9d98b', 4, 2).flat(ribbon(78), '#a98d63').flat(ribbon(64, 0, 3), '#4f9196')
    p.flat(ribbon(50, 0, 7), '#6db3b0').flat(ribbon(24, 0, 4), '#93cfc4')
    for i, (x, y) in enumerate(curve[1:-1]):
        p.line([(x - 34, y - 8), (x, y - 2), (x + 26, y + 8)], '#effbee', 3.5, .7)
        p.paper(puff(x + 20, y - 52 - i * 3, 19, 12, 5, .06, i), '#d8cfba', 3, 2)
        p.paper(puff(x - 26, y + 54 + i * 3, 23, 14, 5, .06, i + 9), '#c4bba9', 3, 2)
    p.save('spring/stream', view=(-400, -240, 400, 240))


def lotus(tone='#f7b0bc'):
    p = Picture()
    for angle, length, k in ((-172, 44, .25), (-8, 44, .25), (-145, 54, .1), (-35, 54, .1), (-118, 60, .0),
                             (-62, 60, 0), (-90, 62, -.35)):
        p.paper(leaf(0, 0, length, 27, angle, 0), dark(tone, k * .6) if k > 0 else light(tone, -k), 2.5, 1.6)
    return p.paper(leaf(0, 4, 40, 24, -122, 0), light(tone, .55), 2, 1.4).paper(leaf(0, 4, 40, 24, -58, 0),
            light(tone, .5), 2, 1.4)


def paths():
    """A village path of 12 units that goes on at both ends, a round end, and a fork that comes towards the player."""
    def path(name, outline, pebbles, view=None):
        shape, dice = cut(outline), random.Random(5)
        p = Picture().paper(shape, '#d3b981', 0, 2.5).flat(shape.grow(-7).move(1, 3), '#ecd9ab')
        for x, y, dx, dy in pebbles:
            for _ in range(7):
                p.flat(disc(x + dice.uniform(-dx, dx), y + dice.uniform(-dy, dy), dice.uniform(4, 11),
                            dice.uniform(2, 4.5)), dice.choice(('#f8ebc8', '#dcc492')))
        p.save(name, view=view)

    path('spring/path-long',
         '-700,-30! -600,-24 -420,-38 -200,-16 40,-36 280,-18 460,-34 600,-24 700,-18! '
         '700,34! 600,26 440,14 260,34 20,16 -220,38 -430,16 -600,26 -700,34!',
         [(x, 0, 70, 11) for x in range(-520, 521, 150)], (-600, -60, 601, 60))
    path('spring/path-end', '-200,-24! -120,-24 20,-32 90,-22 112,4 80,26 0,22 -100,26 -200,26!',
         [(-60, 0, 70, 11), (40, 0, 40, 10)], (-102, -60, 130, 60))
    path('spring/path-down',
         '-34,-190! -20,-130 -54,-60 -100,10 -96,90 -40,150 8,206 '
         '70,226 110,196 92,150 40,100 8,40 34,-30 62,-100 40,-190!',
         [(14, -130, 20, 26), (-10, -50, 26, 30), (-44, 40, 34, 30), (-10, 110, 34, 26), (60, 180, 26, 20)])
    p = Picture()
    for i, x in enumerate(range(-220, 221, 74)):
        p.paper(puff(x, 12 * math.sin(i * 2), 31, 17, 6, .05, i), ('#d9d2bf', '#c9c3b4', '#e5decb')[i % 3], 4, 2.2)
    p.save('spring/stepping-stones')


def night():
    p = Picture()
    for r, colour, o in ((150, '#fff6d8', .12), (120, '#fff6d8', .16), (92, '#fff3d0', 1)):
        p.flat(disc(0, 0, r), colour, o)
    for x, y, r in ((-28, -20, 20), (30, 12, 14), (-8, 40, 10), (34, -36, 9)): p.flat(disc(x, y, r), '#f3dfb2')
    p.save('spring/moon')
    Picture().paper(cut([(r * math.cos(i * math.pi / 4), r * math.sin(i * math.pi / 4), 1) for i,
                         r in enumerate((16, 4) * 4)]), '#fff3d0', 2, 1).save('spring/star')


def make():
    sky('spring', '#d5e8e2', '#e6efdf', '#f8f0dc', '#fee6cf', '#fcd5bd'), sun()
    cloud('spring/cloud-1', [(-64, -14, 44, '#fff3e4'), (84, -16, 46, '#fff3e4'), (4, -44, 68, '#fffaf0')],
          [(4, -40, 34), (86, -14, 22)])
    cloud('spring/cloud-2', [(-30, -18, 40, '#fffaf0'), (36, -10, 30, '#fff3e4')], [(-30, -16, 22)])
    cloud('spring/cloud-3', [(-120, -10, 38, '#fff3e4'), (120, -14, 44, '#fff3e4'), (-50, -38, 58, '#fffaf0'),
                             (46, -54, 74, '#fffaf0')], [(46, -50, 38), (-52, -34, 28), (122, -12, 20)])
    mountains('spring/mountains-far', '#b9d6cd', 330, 330, 11, 3)
    mountains('spring/mountains-near', '#8fc0ad', 290, 420, 9, 8)
    blossom = ('#f6b6bd', '#f9cdcf')
    hill('spring/hill-1', '#86bd93', 50, 5, 26, ('#7fae84', '#8ab58a', '#79a781', '#9abd8d'), blossom)
    hill('spring/hill-2', '#9ccb84', 42, 12, 16, ('#8fb87c', '#9cc183', '#86b077', '#aac98a'), blossom)
    hill('spring/hill-3', '#b4d67e', 34, 21, 0, (), ())
    for i, (colour, seed) in enumerate((('#bcd872', 40), ('#a4ca63', 51), ('#8ab855', 62), ('#6c9f49', 73)), 1):
        meadow(f'spring/meadow-{i}', colour, seed)
    terraces(), fields(), water(), paths(), night()
