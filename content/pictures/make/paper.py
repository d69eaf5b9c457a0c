"""Cut paper. A shape is a closed outline; paper() lays it down with a soft shadow beneath and a lit edge.

Drawing units are pixels (100 a world unit), y points down, light falls from the top left.
An outline is written as "x,y x,y! x,y": the scissors turn smoothly at a point and sharply at one marked "!".
"""
import math, pathlib, random

FOLDER = pathlib.Path(__file__).parent.parent
SHADOW = '#33242b'
drawn = {}  # every picture by name, for others to reuse
saved = []  # what the table in README.md tells about each picture, in world units


def mix(a, b, t):
    pair = [[int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (a, b)]
    return '#' + ''.join(f'{round(x + (y - x) * t):02x}' for x, y in zip(*pair))


def light(c, t=.3): return mix(c, '#fff6e4', t)
def dark(c, t=.2): return mix(c, '#3a2740', t)


class Shape:
    """Corners as (point, handle towards the one before, handle towards the next)."""

    def __init__(self, corners): self.corners = corners

    def map(self, f): return Shape([tuple(f(*p) for p in c) for c in self.corners])
    def move(self, x, y=0): return self.map(lambda a, b: (a + x, b + y))
    def scale(self, x, y=None): return self.map(lambda a, b: (a * x, b * (x if y is None else y)))

    def turn(self, degrees, x=0, y=0):
        s, c = math.sin(math.radians(degrees)), math.cos(math.radians(degrees))
        return self.map(lambda a, b: (x + (a - x) * c - (b - y) * s, y + (a - x) * s + (b - y) * c))

    def curves(self):
        for a, b in zip(self.corners, self.corners[1:] + self.corners[:1]):
            yield a[0], a[2], b[1], b[0]

    def grow(self, by):
        """The outline moved outwards, or inwards when negative."""
        n = len(self.corners)
        area = sum(a[0][0] * b[0][1] - b[0][0] * a[0][1]
                   for a, b in zip(self.corners, self.corners[1:] + self.corners[:1]))
        by = by if area > 0 else -by
        grown = []
        for i, (p, back, on) in enumerate(self.corners):
            before, after = self.corners[i - 1], self.corners[(i + 1) % n]
            u = direction(p, back, before[2], before[0])
            v = direction(p, on, after[1], after[0])
            normal = (-u[1] + v[1], u[0] - v[0])
            size = max((normal[0] ** 2 + normal[1] ** 2) / 2, .6)
            x, y = normal[0] * by / size, normal[1] * by / size
            grown.append(tuple((q[0] + x, q[1] + y) for q in (p, back, on)))
        return Shape(grown)

    def points(self):
        for a, b, c, d in self.curves():
            for t in (0, .2, .4, .6, .8):
                u = 1 - t
                yield tuple(u**3 * a[i] + 3 * u * u * t * b[i] + 3 * u * t * t * c[i] + t**3 * d[i] for i in (0, 1))

    def box(self):
        xs, ys = zip(*self.points())
        return min(xs), min(ys), max(xs), max(ys)

    def path(self, x, y, open=False):
        def at(p): return f'{p[0] - x:.1f} {p[1] - y:.1f}'.replace('.0 ', ' ').removesuffix('.0')
        text = 'M' + at(self.corners[0][0])
        for a, b, c, d in list(self.curves())[:-1 if open else None]:
            text += 'L' + at(d) if a == b and c == d else f'C{at(b)} {at(c)} {at(d)}'
        return text + ('' if open else 'Z')


def direction(p, *others):
    for q in others:
        d = math.dist(p, q)
        if d > .01: return (q[0] - p[0]) / d, (q[1] - p[1]) / d
    return 1, 0


def cut(outline, open=False):
    """An outline from text, or from points (x, y) and sharp points (x, y, 1)."""
    if isinstance(outline, str):
        outline = [tuple(map(float, p.rstrip('!').split(','))) + (1, ) * p.endswith('!') for p in outline.split()]
    corners, n = [], len(outline)
    for i, p in enumerate(outline):
        a, b, here = outline[i - 1][:2], outline[(i + 1) % n][:2], p[:2]
        if len(p) > 2 or (open and i in (0, n - 1)):
            corners.append((here, here, here))
            continue
        x, y = direction(a, b)
        back, on = math.dist(here, a) / 3, math.dist(here, b) / 3
        corners.append((here, (here[0] - x * back, here[1] - y * back), (here[0] + x * on, here[1] + y * on)))
    return Shape(corners)


def disc(x, y, r, ry=None):
    ry = ry or r
    k = .5523
    return Shape([((x + r * c, y + ry * s), (x + r * (c + s * k), y + ry * (s - c * k)),
                   (x + r * (c - s * k), y + ry * (s + c * k))) for c, s in ((1, 0), (0, 1), (-1, 0), (0, -1))])


def box(x, y, w, h, r=0):
    if not r: return cut([(x, y, 1), (x + w, y, 1), (x + w, y + h, 1), (x, y + h, 1)])
    k = r * .45
    return Shape([((x, y + r), (x, y + r), (x, y + k)), ((x + r, y), (x + k, y), (x + r, y)),
                  ((x + w - r, y), (x + w - r, y), (x + w - k, y)), ((x + w, y + r), (x + w, y + k), (x + w, y + r)),
                  ((x + w, y + h - r), (x + w, y + h - r), (x + w, y + h - k)),
                  ((x + w - r, y + h), (x + w - k, y + h), (x + w - r, y + h)),
                  ((x + r, y + h), (x + r, y + h), (x + k, y + h)), ((x, y + h - r), (x, y + h - k), (x, y + h - r))])


def leaf(x, y, length, width, degrees, bend=.12):
    """A pointed leaf from its stalk at (x, y); 0 degrees points right."""
    b = length * bend
    return cut([(0, 0, 1), (length * .45, -width / 2 + b), (length, 0, 1),
                (length * .45, width / 2 + b)]).turn(degrees).move(x, y)


def puff(x, y, rx, ry, lobes=9, depth=.14, seed=1):
    """A round mass with scalloped edge: leaves, blossom, smoke."""
    dice = random.Random(seed)
    points = []
    for i in range(lobes):
        a = (i + dice.uniform(-.16, .16)) * 2 * math.pi / lobes
        half = math.pi / lobes
        out = 1 + dice.uniform(-depth, depth) * .6
        for da, r, sharp in ((-half, 1 - depth, 1), (-half * .5, out * .99, 0), (half * .35, out * 1.01, 0)):
            points.append((x + rx * r * math.cos(a + da), y + ry * r * math.sin(a + da)) + (1, ) * sharp)
    return cut(points)


class Picture:
    def __init__(self): self.parts = []

    def flat(self, shape, fill, opacity=1):
        """Printed on the sheet below: no shadow, no edge."""
        style = f'fill="{fill}"' + (f' fill-opacity="{opacity:.3g}"' if opacity < 1 else '')
        self.parts.append((shape, style, 0, False))
        return self

    def shadow(self, shape, lift, shade=.06, fall=.75, within=None):
        """A few copies, each wider; `within` keeps their points inside a tile."""
        for i in range(4 if lift > 3 else 3 if lift else 0):
            copy = shape.grow((i - .6) * lift * .32).move(lift * .4, lift * fall)
            self.flat(copy.map(within) if within else copy, SHADOW, shade)
        return self

    def paper(self, shape, fill, lift=5, edge=1.6, shade=.06, fall=.75):
        """A sheet of its own: shadow, lit edge, face. `lift` is how far it floats above what lies beneath.
        The shadow falls down; land that stands before other land throws it up, on what lies behind (`fall` < 0)."""
        self.shadow(shape, lift, shade, fall)
        if edge:
            self.flat(shape, light(fill, .5))
            shape = shape.grow(-edge * .6).move(edge * .5, edge * .5)
        return self.flat(shape, fill)

    def line(self, outline, colour, width=3, opacity=1):
        shape = cut(outline, open=True)
        style = f'fill="none" stroke="{colour}" stroke-width="{width:g}" stroke-linecap="round" stroke-linejoin="round"'
        if opacity < 1: style += f' stroke-opacity="{opacity:g}"'
        self.parts.append((shape, style, width / 2, True))
        return self

    def add(self, other, x=0, y=0, scale=1, mirror=False):
        for shape, style, width, open in other.parts:
            if 'stroke-width' in style:
                old = style.split('stroke-width="')[1].split('"')[0]
                style = style.replace(f'stroke-width="{old}"', f'stroke-width="{float(old) * scale:g}"')
            self.parts.append((shape.scale(-scale if mirror else scale, scale).move(x, y), style, width * scale, open))
        return self

    def save(self, name, foot=False, joint=None, view=None, border=0, repeats=False):
        """`foot`: cut off at y = 0, the ground. `joint`: the point that a moving part turns about.
        `view`: fixed edges. `border`: pixels that keep their size when the picture stretches.
        `repeats`: it can scroll, for its edges fit each other."""
        if not view:
            boxes = [(b[0] - w, b[1] - w, b[2] + w, b[3] + w) for b, w in ((p[0].box(), p[2]) for p in self.parts)]
            left, top = (math.floor(min(b[i] for b in boxes)) - 2 for i in (0, 1))
            right, bottom = (math.ceil(max(b[i] for b in boxes)) + 2 for i in (2, 3))
            if foot: left, right = min(left, -right), max(right, -left)
            view = left, top, right, 0 if foot else bottom
        left, top, right, bottom = view
        w, h = right - left, bottom - top
        assert w <= 2400 and h <= 1600, (name, w, h)
        lines = [f'<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" viewBox="0 0 {w} {h}">']
        for shape, style, width, open in self.parts:
            b = shape.box()
            if b[2] + width < left or b[0] - width > right or b[3] + width < top or b[1] - width > bottom: continue
            lines.append(f'<path d="{shape.path(left, top, open)}" {style}/>')
        drawn[name] = self
        file = FOLDER / f'{name}.svg'
        file.parent.mkdir(exist_ok=True)
        file.write_text('\n'.join(lines + ['</svg>', '']))
        saved.append(dict(
            name=name, width=w / 100, height=h / 100, foot=foot, border=border, repeats=repeats,
            middle=((left + right) / 200, -(top + bottom) / 200),
            joint=joint and (joint[0] / 100, -joint[1] / 100),
            pivot=joint and ((joint[0] - left) / w, (bottom - joint[1]) / h)))
        return self
