"""The table of pictures for scene authors."""
from paper import saved

HEAD = """# Pictures
Cut paper, drawn by `make/all`; change the scripts beside it, not the SVG files. 100 pixels are one world unit, light falls from the top left.

- Long pieces are 20.01 units wide: put one every 20 units (`path-long` every 12). `sky` is a plain sheet to stretch.
- What stands on its foot has the ground at its bottom edge, so it can sway. Start from `season/standing.template`: that lays a shadow beneath.
- Butterfly and swallow wings are one side only: mirror them for the other.
- `ui/` borders are the pixels that keep their size when the picture stretches. White pieces take any colour.

| pivot | pictures, width x height in units |
|---|---|
"""
PUPPETS = """
Puppets in `spring/` turn about their joints. Put all parts of one around the same feet; back to front: tail, far arm (`farmer-arm-hoe`, `girl-arm`), body, rider, near arm, head.

| part | size | pivot (0..1 from the bottom left) | where the pivot lies, from the feet |
|---|---|---|---|
"""


PARTED = ('neighbour', 'hen', 'pig', 'cat', 'dog', 'swallow', 'butterfly', 'farmer', 'fisherman', 'girl', 'buffalo', 'boy')


def size(p): return f"{p['width']:.4g} x {p['height']:.4g}"


def text():
    groups, puppets = {}, ''
    for p in saved:
        folder, name = p['name'].split('/')
        if folder == 'spring' and name.startswith(PARTED):
            pivot, at = p['pivot'] or (.5, .5), p['joint'] or p['middle']
            puppets += f"| `{name}` | {size(p)} | {pivot[0]:.2f}, {pivot[1]:.2f} | {at[0]:.2f}, {at[1]:.2f} |\n"
            continue
        kind = 'foot' if p['foot'] else 'middle, long piece' if p['width'] > 20 else 'middle'
        extra = f", border {p['border']}" if p['border'] else ''
        if p['joint']: extra = f", pivot {p['pivot'][0]:.2f}, {p['pivot'][1]:.2f}"
        groups.setdefault((folder, kind), []).append(f"`{name}` {size(p)}{extra}")
    rows = ''.join(f"| `{folder}/`, {kind} | {' · '.join(names)} |\n" for (folder, kind), names in groups.items())
    return HEAD + rows + PUPPETS + puppets
