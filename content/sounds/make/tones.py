"""Instruments, a tape to lay them on, a room and levels. A tone is a list of samples; times are in seconds.

Melodies are written in numbers: 1 to 7 are the steps of the scale, "'" is an octave up, "," one down, "-" a rest,
and ":" gives the length in beats where it isn't 1.
"""
import array, math, pathlib, random, subprocess

FOLDER = pathlib.Path(__file__).parent.parent
RATE = 44100
STEPS = {'1': 0, '2': 2, '3': 4, '4': 5, '5': 7, '6': 9, '7': 11}


def pitch(note, key):
    """The frequency of a written note; key is that of step 1."""
    octave = note.count("'") - note.count(',')
    return key * 2 ** (octave + STEPS[note[0]] / 12)


def melody(text):
    """(note, beat, length) of every note."""
    beat = 0
    for word in text.replace('|', ' ').split():
        note, _, length = word.partition(':')
        length = float(length or 1)
        if note != '-': yield note, beat, length
        beat += length


def at_speed(wave, speeds):
    """Read faster or slower, which turns a steady string into one that is tuned, pressed or shaken."""
    place, last, tone = 0.0, len(wave) - 1, []
    for speed in speeds:
        i = int(place)
        if i >= last: break
        tone.append(wave[i] + (wave[i + 1] - wave[i]) * (place - i))
        place += speed
    return tone


def string(hz, seconds=3.0, soft=.5, ring=2.5, press=0, nail=.05):
    """A plucked silk string. press: semitones below the note from which the left hand pulls it up."""
    size = round(RATE / hz)
    partials = [(n, math.sin(n * math.pi * .23) / n ** (1.1 + soft)) for n in range(1, min(size // 3, 24))]
    wave = [sum(a * math.sin(math.tau * n * i / size) for n, a in partials) for i in range(size)]
    count, keep = int(seconds * RATE * 1.02) + size, 10 ** (-3 * size / RATE / ring)
    blur = (.03 + .07 * soft) * min(1, 2.2 * size / 200)
    middle, side, whole = keep * (1 - 2 * blur), keep * blur, []
    while len(whole) < count:
        whole += wave
        wave = [middle * b + side * (a + c) for a, b, c in zip(wave[-1:] + wave, wave, wave[1:] + wave[:1])]
    tuned, steps = hz * size / RATE, int(seconds * RATE)
    speeds = [tuned * 2 ** (-press / 12 * math.exp(-i / RATE / .05)) for i in range(steps)] if press else [tuned] * steps
    tone = at_speed(whole, speeds)
    twin = at_speed(whole, [s * 1.0012 for s in speeds])  # strings come in pairs, never quite equal
    tone = [a + .5 * b for a, b in zip(tone, twin)]
    for i, hiss in enumerate(noise(.012, 3200, .8)): tone[i] += nail * 6 * hiss * (1 - i / (.012 * RATE))
    return fade(tone, .0015, min(.3, seconds / 3))


def flute(hz, seconds, breath=1.0):
    """A bamboo flute, blown softly: it slides into the note, and shakes a little once it is held."""
    count, phase, tone = int((seconds + .12) * RATE), 0.0, []
    table = [math.sin(x) + .22 * math.sin(2 * x) + .13 * math.sin(3 * x) + .03 * math.sin(4 * x)
             for x in (math.tau * i / 1024 for i in range(1024))]
    air = noise(seconds + .13, hz * 2, 2.5)
    for i in range(count):
        t = i / RATE
        shake = math.sin(math.tau * 4.9 * t) * min(1, max(0, t - .3) / .6)
        phase += hz * (1 + .0045 * shake - .018 * math.exp(-t / .035)) / RATE * 1024
        tone.append(table[int(phase) & 1023] * (1 + .12 * shake) + breath * air[i] * (.5 + 1.2 * math.exp(-t / .06)))
    return fade(tone, .07, .16)


def bell(hz, seconds=2.0, partials=((1, 1, 1), (2.76, .3, .45), (5.4, .12, .2))):
    """Partials are (times the pitch, level, share of the ringing time)."""
    count, tone = int(seconds * RATE), [0.0] * int(seconds * RATE)
    for times, level, share in partials:
        turn, keep = math.tau * hz * times / RATE, 10 ** (-3 / (seconds * share * RATE))
        a, b, c = 0.0, level * math.sin(turn), 2 * math.cos(turn) * keep
        for i in range(count):
            tone[i] += a
            a, b = b, c * b - keep * keep * a
    return fade(tone, .001, seconds / 4)


def knock(modes, seconds=.25):
    """Something hard is struck: modes are (frequency, level, ringing time)."""
    return mix(*[[s * level for s in bell(hz, ring, ((1, 1, 1),))] for hz, level, ring in modes], seconds=seconds)


def drop(hz, rise=1.6, seconds=.12):
    """A bubble of air closes under water and its tone rises."""
    phase, tone = 0.0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE / seconds
        phase += math.tau * hz * rise ** t / RATE
        tone.append(math.sin(phase) * math.exp(-4.5 * t))
    return fade(tone, .002, seconds / 4)


def noise(seconds, hz, narrow, loops=False):
    """Rushing air around one pitch. A loop ends where it begins."""
    count, low, band = int(seconds * RATE), 0.0, 0.0
    f, damp = 2 * math.sin(math.pi * min(hz, RATE / 7) / RATE), 1 / narrow
    white, tone = [random.uniform(-1, 1) for _ in range(count)], []
    for turn in range(2 if loops else 1):
        tone.clear()
        for w in white:
            low += f * band
            band += f * (w - low - damp * band)
            tone.append(band)
    level = (sum(s * s for s in tone) / count) ** -.5 / 4
    return [s * level for s in tone]


def mix(*tones, seconds=0):
    whole = [0.0] * max(int(seconds * RATE), *map(len, tones))
    for tone in tones:
        for i, s in enumerate(tone): whole[i] += s
    return whole


def fade(tone, start, end):
    for i in range(min(len(tone), int(start * RATE))): tone[i] *= math.sin(math.pi / 2 * i / (start * RATE))
    for i in range(min(len(tone), int(end * RATE))): tone[-1 - i] *= math.sin(math.pi / 2 * i / (end * RATE)) ** 2
    return tone


def shape(tone, level):
    """level(t) at each moment."""
    return [s * level(i / RATE) for i, s in enumerate(tone)]


class Tape:
    """Sides left and right. On a loop, what rings past the end sounds on at the start."""

    def __init__(self, seconds, loops=False):
        self.size, self.loops = int(seconds * RATE), loops
        self.sides = [[0.0] * self.size for _ in 'lr']

    def add(self, tone, at=0.0, level=1.0, side=0.0):
        """side: -1 left to 1 right."""
        turn = (side + 1) * math.pi / 4
        for track, gain in zip(self.sides, (level * math.cos(turn), level * math.sin(turn))):
            start, rest = int(at * RATE) % self.size, tone
            while rest:
                part = rest[:self.size - start]
                track[start:start + len(part)] = [a + gain * b for a, b in zip(track[start:start + len(part)], part)]
                rest, start = rest[len(part):] if self.loops else [], 0
        return self

    def save(self, name, loudness, room=30, channels=2, calm=False):
        """room: percent of echo. loudness: of the loudest moment, or of the whole if it loops, in LUFS.
        calm: hard strokes give way a little, so that much else can sound at the same time."""
        sound = array.array('d', [s * .1 for pair in zip(*self.sides) for s in pair])
        if self.loops:
            sound = sox(sound + sound, *echo(room))[len(sound):]
        else:
            sound = trimmed(sox(sound + array.array('d', bytes(RATE * 16)), *echo(room)))
        gain = loudness - heard(sound, self.loops)
        sound = array.array('d', [s * 10 ** (gain / 20) for s in sound])
        if calm: sound = array.array('d', map(softened, sound))
        peak = 20 * math.log10(max(map(abs, sound)))
        subprocess.run(['sox', '-D', '-R', *RAW, '-', '-C', '2', '-c', str(channels), FOLDER / f'{name}.ogg'],
                       input=sound.tobytes(), check=True)
        return f'{name:14}{len(sound) / 2 / RATE:6.2f} s{loudness:6} LUFS, peak{peak:6.1f} dB'


def softened(s, free=.2, most=.42):
    return s if abs(s) < free else math.copysign(free + (most - free) * math.tanh((abs(s) - free) / (most - free)), s)


RAW = ['-t', 'f64', '-r', str(RATE), '-c', '2']


def sox(sound, *effects):
    done = subprocess.run(['sox', *RAW, '-', *RAW, '-', *effects], input=sound.tobytes(), capture_output=True, check=True)
    return array.array('d', done.stdout)


def echo(room):
    return ['reverb', str(room), '60', '60', '100', '12', '-2'] if room else []


def trimmed(sound):
    """Without the silence around it, and with a breath of 4 ms before, which keeps a hard start clean when packed."""
    floor = max(map(abs, sound)) * .002
    loud = [i for i, s in enumerate(sound) if abs(s) > floor]
    sound, out = sound[loud[0] // 2 * 2:loud[-1] // 2 * 2 + 2], int(.06 * RATE)
    for i in range(min(out, len(sound) // 2)):
        for k in (1, 2): sound[-2 * i - k] *= i / out
    return array.array('d', bytes(int(.004 * RATE) * 16)) + sound


def heard(sound, whole):
    """Loudness as the ear weighs it (BS.1770), of all or of the loudest fifth of a second."""
    weighed = sox(sound, 'highpass', '38', '0.5q', 'treble', '4', '1682', '0.707q')
    step = len(weighed) if whole else RATE // 10
    powers = [sum(s * s for s in weighed[i:i + step]) for i in range(0, len(weighed), step)]
    if not whole: step, powers = step * 4, [sum(powers[i:i + 4]) for i in range(len(powers))]
    return 10 * math.log10(2 * max(powers) / step) - .691
