"""Reads .motion files. A way is a list of keys, each a time and its numbers; a clip has ways by their names."""
from collections import namedtuple

from geometry import add

STEP = 1 / 60
GRAVITY = 9.81

Clip = namedtuple('Clip', 'seconds wrap ways only')  # a `part`, which only other clips use, has no wrap


def padded(keys):
    width = max(len(values) for _, values in keys)
    return [(time, values + [0] * (width - len(values))) for time, values in keys]


def way(text, earlier):
    parts = [part.strip() for part in text.split(';')]
    keys = [part.split(':') for part in parts if part != '...']
    keys = [(float(time), [float(v) for v in values.split()]) for time, values in keys]
    if parts[0] == '...': keys = [key for key in earlier if key[0] < keys[0][0] - 0.001] + keys
    if parts[-1] == '...': keys += [key for key in earlier if key[0] > keys[-1][0] + 0.001]
    return padded(keys)


def at(keys, time):
    if time <= keys[0][0]: return keys[0][1]
    if time >= keys[-1][0]: return keys[-1][1]
    i = next(i for i in range(len(keys)) if keys[i + 1][0] > time)
    span = keys[i + 1][0] - keys[i][0]
    t = (time - keys[i][0]) / span

    def slope(k, n):  # 0 at minima and maxima, so that nothing overshoots
        if k == 0 or k == len(keys) - 1: return 0
        before = (keys[k][1][n] - keys[k - 1][1][n]) / (keys[k][0] - keys[k - 1][0])
        behind = (keys[k + 1][1][n] - keys[k][1][n]) / (keys[k + 1][0] - keys[k][0])
        return 0 if before * behind <= 0 else 2 * before * behind / (before + behind)

    return [(2 * t**3 - 3 * t**2 + 1) * a + (t**3 - 2 * t**2 + t) * span * slope(i, n) +
            (3 * t**2 - 2 * t**3) * b + (t**3 - t**2) * span * slope(i + 1, n)
            for n, (a, b) in enumerate(zip(keys[i][1], keys[i + 1][1]))]


def moved(keys, changes):
    """The keys at other times. `changes` are pairs of old and new times; times between them are interpolated."""
    def new(time):
        before = [pair for pair in changes if pair[0] <= time]
        behind = [pair for pair in changes if pair[0] > time]
        if before and behind:
            (a, new_a), (b, new_b) = before[-1], behind[0]
            return new_a + (time - a) * (new_b - new_a) / (b - a)
        old, changed = before[-1] if before else behind[0]
        return time + changed - old
    return [(new(time), values) for time, values in keys]


def looped(keys, seconds):
    """If a way ends where it begins, adds keys so that it doesn't stop there."""
    if len(keys) < 3 or keys[0] != (0, keys[-1][1]) or keys[-1][0] != seconds: return keys
    return [(keys[-2][0] - seconds, keys[-2][1])] + keys + [(keys[1][0] + seconds, keys[1][1])]


def mirrored(part, keys):
    """Turns the way of a part on the right side into one for the left."""
    flipped = {'Foot': (0, 4, 5, 6), 'Air': (0, 4, 5), 'Palm': (0, 3)}.get(part, (1, 2))
    return [(time, [-n if i in flipped else n for i, n in enumerate(values)]) for time, values in keys]


def flown(keys, start, end):
    """The way of the hips, with the heights of a free flight between two times."""
    first, last, steps = at(keys, start)[1], at(keys, end)[1], round((end - start) / STEP)
    flight = []
    for step in range(steps + 1):
        time = start + (end - start) * step / steps
        x, _, z = at(keys, time)
        flight.append((time, [x, first + (last - first) * step / steps + GRAVITY / 2 * (time - start) * (end - time), z]))
    return [key for key in keys if key[0] < start] + flight + [key for key in keys if key[0] > end]


def begun(ways, others):
    """These ways, but starting where the others start."""
    return {name: padded([(0, at(keys, 0))] + [key for key in ways.get(name, []) if key[0] > 0.001])
            for name, keys in others.items()}


def continued(ways, others, start, shift):
    """These ways until `start`, and then the others, whose places are shifted."""
    ways = dict(ways)
    for name, keys in others.items():
        if name.endswith(('Hips', 'Foot', 'Palm')): keys = [(time, add(values, shift) + values[3:]) for time, values in keys]
        keys = [(start + time, values) for time, values in keys]
        ways[name] = padded([key for key in ways.get(name, []) if key[0] < keys[0][0] - STEP] + keys)
    return ways


def read(path):
    """Returns a file's clips by their names."""
    clips = {}
    lines = path.read_text().replace('\n ', ' ').splitlines()
    for line in lines:
        words = line.split()
        if not words or words[0].startswith('#'): continue
        if words[0] in ('clip', 'part'):
            ways = dict(clips[words[words.index('like') + 1]].ways) if 'like' in words else {}
            changes = [tuple(float(time) for time in word.split('=')) for word in words if '=' in word]
            if changes: ways = {name: moved(keys, changes) for name, keys in ways.items()}
            wrap = None if words[0] == 'part' else 'loop' if 'loop' in words else 'hold'
            only = words[words.index('only') + 1:] if 'only' in words else ['Hips']
            clips[words[1]] = Clip(float(words[2]), wrap, ways, only)
        elif words[0] == 'flies':
            ways['Hips'] = flown(ways['Hips'], float(words[1]), float(words[2]))
        elif words[0] == 'from':
            ways.update(begun(ways, clips[words[1]].ways))
        elif words[0] == 'then':
            ways.update(continued(ways, clips[words[1]].ways, float(words[2]), [float(n) for n in words[4:]] or [0, 0, 0]))
        elif words[0].startswith('Both'):
            part = words[0].removeprefix('Both')
            keys = way(line.split(maxsplit=1)[1], ways.get('Right' + part))
            ways['Right' + part], ways['Left' + part] = keys, mirrored(part, keys)
        else:
            ways[words[0]] = way(line.split(maxsplit=1)[1], ways.get(words[0]))
    return clips
