#!/usr/bin/env python3
"""The long trials. Each has several jobs, which run in parallel, and a line that sums them up."""
import argparse
import json
import os
import random
import re
import resource
import shutil
import subprocess
import sys
import tempfile
import time
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path
from subprocess import Popen

HERE = Path(__file__).resolve().parent
ROOT = HERE.parent.parent
sys.dont_write_bytecode = True
sys.path.append(str(ROOT / "tools/configuration"))

import plot  # noqa: E402
from generate import read_tables  # noqa: E402

PROFILES = ROOT / "tests/whole/profiles"
SAVE = "offline_backend_state.json"


class Failure(Exception):
    pass


class Trials:
    """A method for each trial: it returns its jobs, and a function that sums up their results in a line."""

    def __init__(self, options):
        self.options = options
        self.folder = Path(tempfile.mkdtemp(prefix="trials-"))

    def scaled(self, count):
        return max(1, round(count * self.options.share))

    def script(self, name, text):
        path = self.folder / f"{name}.drive"
        path.write_text(text)
        return path

    def command(self, script, seed=1, data=None, program="quibbleton_trials", graphics=False, shape=()):
        words = [Path(self.options.programs) / program, "--headless" if graphics else "--no-graphics"]
        words += ["--drive", script, "--seed", seed + 10000 * self.options.seed, *shape]
        return [str(word) for word in words + (["--data", data] if data else [])]

    @staticmethod
    def keep_start(data):
        """A copy of the saved files, with which a failure can be repeated."""
        shutil.rmtree(f"{data}-start", ignore_errors=True)
        shutil.copytree(data, f"{data}-start")

    @staticmethod
    def to_repeat(command):
        return " ".join(f"{word}-start" if Path(f"{word}-start").exists() else word for word in command)

    def drive(self, script, **how):
        """Runs a script, and returns everything that the program has printed."""
        command = self.command(script, **how)
        try:
            run = subprocess.run(command, capture_output=True, text=True, errors="replace", timeout=3 * 3600)
        except subprocess.TimeoutExpired:
            raise Failure(f"{self.to_repeat(command)}\nhangs") from None
        if run.returncode != 0 or "runtime error:" in run.stderr:
            log = self.folder / f"{Path(script).stem}-{how.get('seed', 1)}.log"
            log.write_text(run.stdout + run.stderr)
            raise Failure(f"{self.to_repeat(command)}\n{last_reason(run.stderr) or run.returncode}\nsee {log}")
        return run.stdout + run.stderr

    def rows(self, script, word, **how):
        """Runs a script, and returns the numbers in the printed lines that begin with the word."""
        lines = re.findall(rf"^{word} (.*)$", self.drive(script, **how), re.M)
        return [[float(number) for number in line.split()] for line in lines]

    def stories(self):
        """Long scripts that must run without an error: wrong turns in the tutorial, the whole career."""
        scripts = sorted((HERE / "stories").glob("*.drive"))
        return [lambda s=s: self.drive(s) for s in scripts], lambda _: ", ".join(s.stem for s in scripts)

    def month(self):
        """Thirty days of one player, who plays twice a day. Updates docs/month.svg."""

        def sum_up(results):
            days = results[0]
            if self.options.seed == 0:
                plot.month(days, ROOT / "docs/month.svg")
            day, level, coins, cash, stage, played, won = (int(number) for number in days[-1])
            return f"day {day}: level {level}, {coins:,} coins, {cash} cash, stage {stage}, {won} of {played} matches won"

        return [lambda: self.rows(HERE / "month.drive", "day")], sum_up

    def player_at(self, stage):
        """Saves a player who has reached that stage, with about the level and the skills of the month's player."""
        player = json.loads((PROFILES / "beginner.json").read_text())
        player.update(level=2 + stage * 4 // 7, softCurrency=1000000)
        upgrades = int(2 * (stage - 1) ** 0.5)
        accuracy_first = [9001, 9000, 9003, 9002]
        player["inventory"] = [
            {"productId": skill, "quantity": 1 + (upgrades + 3 - place) // 4} for place, skill in enumerate(accuracy_first)
        ]
        player["careerStageStars"] = [{"stageId": each, "stars": 3} for each in range(1, 65)]  # so the map shows nothing new
        path = self.folder / f"player{stage}.json"
        path.write_text(json.dumps(player))
        return path

    def career(self):
        """An average player tries each stage of the career. Updates the table and the plot of docs/career.md."""
        stages = read_tables(ROOT / "content/configuration")["careerStagesList"]
        runs, tries = 2, self.scaled(10)  # for each stage

        def attempt(stage, run):
            card = f"repeat {tries}\nstage {stage}\ninclude {HERE}/steps/try-stage.drive\nend\n"
            start = f"profile {self.player_at(stage)}\ninclude {ROOT}/tests/whole/steps/career.drive\n"
            script = self.script(f"stage{stage}-{run}", start + card)
            return [int(row[0]) for row in self.rows(script, "medals", seed=stage * 100 + run)]

        def sum_up(results):
            medals = [sum(results[i : i + runs], []) for i in range(0, len(results), runs)]
            games = [stage["infoTitleId"].removeprefix("career_") for stage in stages]
            if self.options.share >= 1 and self.options.seed == 0:
                plot.career(medals, ROOT / "docs/career.svg")
                page = ROOT / "docs/career.md"
                text, table = page.read_text(), plot.chances(games, medals)
                page.write_text(re.sub(r"\| chapter.*?\n\n", table + "\n", text, count=1, flags=re.S))
            return "how many tries in a hundred bring a medal, two and three\n" + plot.chances(games, medals)

        return [lambda s=s, r=r: attempt(s, r) for s in range(1, len(stages) + 1) for r in range(runs)], sum_up

    def monkey(self):
        """Random taps, swipes and keys, on a phone that sleeps and loses its network; from many situations."""
        starts = sorted((HERE / "starts").glob("*.drive"))
        deeds, runs = 500, max(len(starts), self.scaled(200))
        scripts = [self.script(f"monkey-{s.stem}", f"include {s}\ninclude {HERE}/steps/monkey.drive\n") for s in starts]

        def run(number):  # loading textures takes most of the time, so only every fifth does
            chance = random.Random(number)
            shape = ["--size", chance.choice(["405x720", "540x720", "405x945"]), "--lang", chance.choice(["fa", "en"])]
            self.drive(scripts[number % len(scripts)], seed=number + 1, graphics=number % 5 == 4, shape=shape)

        jobs = [lambda number=number: run(number) for number in range(runs)]
        return jobs, lambda _: f"{deeds * runs:,} deeds from {len(starts)} situations"

    def kills(self):
        """Kills the game at random moments, while it plays like monkey. It must start again, with all that was won."""
        kills, lives = 25, self.scaled(40)

        def life(seed):
            chance, data = random.Random(seed), self.folder / f"kills{seed}"
            data.mkdir()
            shutil.copy(PROFILES / chance.choice(["beginner.json", "midway.json", "rich.json"]), data / SAVE)
            before = json.loads((data / SAVE).read_text())
            for kill in range(kills):
                script = self.script(f"kills{seed}", f'skip {kill}h\nwait page MainPage 30\nprint "up"\nmonkey 100000\n')
                command = self.command(script, seed=seed * 1000 + kill, data=data)
                self.keep_start(data)
                log = self.folder / f"kills{seed}.log"
                with log.open("w") as said, Popen(command, stdout=subprocess.PIPE, stderr=said, text=True) as game:
                    started = kill % 5 == 4 or "up\n" in game.stdout  # every fifth is killed while it starts
                    time.sleep(chance.uniform(0, 1.5))
                    ended = game.poll() is not None
                    game.kill()
                after = json.loads((data / SAVE).read_text())
                lost = [key for key in ("level", "gamesWon", "gamesPlayed") if after.get(key, 0) < before.get(key, 0)]
                if not started or ended or lost or after["userId"] != before["userId"] or list(data.glob("*corrupt*")):
                    what = f"started: {started}, ended by itself: {ended}, lost: {lost}"
                    raise Failure(f"{self.to_repeat(command)}\n{what}\n{last_reason(log.read_text())}\nsee {log}")
                before = after

        return [lambda seed=seed: life(seed + 1) for seed in range(lives)], lambda _: f"{kills * lives:,} kills"

    def files(self):
        """The game starts and is played with a damaged save file or damaged settings."""
        runs = self.scaled(300)
        played = self.folder / "played"
        self.drive(self.script("played", "profile midway\nmonkey 600\n"), data=played)
        script = self.script("files", "allow errors\nwait page MainPage or page TutorialInGamePage 30\nmonkey 40\n")

        def run(seed):
            data = shutil.copytree(played, self.folder / f"files{seed}")
            path = data / (SAVE if seed % 3 else "settings.json")
            path.write_bytes(damaged(path.read_bytes(), random.Random(seed)))
            self.keep_start(data)
            self.drive(script, seed=seed, data=data)

        return [lambda seed=seed: run(seed + 1) for seed in range(runs)], lambda _: f"{runs} damaged files"

    def readers(self):
        """Reads damaged packages, property lists and achievement scripts. For messages, see tests/protocol/fuzz.sh."""
        count, kinds = self.scaled(20000), ["packages", "lists", "scripts"]
        start = "profile midway\nallow errors\nwait page MainPage\n"
        jobs = [lambda kind=kind: self.drive(self.script(kind, f"{start}fuzz {kind} {count}\n")) for kind in kinds]
        return jobs, lambda _: f"{count:,} each of {', '.join(kinds)}"

    def messages(self):
        """A server sends valid messages with random contents, while the game plays like monkey."""
        each, runs = 250, self.scaled(20)
        steps = f"profile midway\nallow errors\nwait page MainPage\nrepeat {each}\nserver nonsense\nmonkey 1\nend\n"
        script = self.script("messages", steps)
        jobs = [lambda run=run: self.drive(script, seed=run + 1, program="quibbleton_served") for run in range(runs)]
        return jobs, lambda _: f"{each * runs:,} messages"

    def memory(self):
        """Memory in use after ten, fifty and a thousand rounds: of matches, and of visits to every page."""
        rounds = max(60, self.scaled(1000))

        def run(name, pictures):
            one = f"include {HERE}/steps/{name}.drive\n"
            steps = "".join(f'repeat {count}\n{one}end\nprint "memory" memory\n' for count in (10, 40, rounds - 50))
            start = "profile rich\nsetting change_username_shown 1\nwait page MainPage\n"
            script = self.script(f"{name}-{'pictures' if pictures else 'plain'}", start + steps)
            early, warm, late = (row[0] / 1024 for row in self.rows(script, "memory", graphics=pictures))
            line = f"{name}{' with pictures' if pictures else ''} {early:.1f}, {warm:.1f}, {late:.1f} MB"
            if late > (warm + 8 if pictures else early + 2):  # their cache is full after fifty
                raise Failure(line)
            return line

        jobs = [lambda n=name, p=pictures: run(n, p) for name in ("race", "every-page") for pictures in (True, False)]
        return jobs, lambda lines: f"{rounds:,} rounds: " + "; ".join(lines)


def last_reason(log):
    reasons = re.findall(r"^.*(?:\.drive:\d+|runtime error:|ERROR: \w+Sanitizer).*$", log, re.M)
    return reasons[-1] if reasons else ""


def damaged(text, chance):
    """Mostly still JSON, with impossible values in it; else with bytes changed or cut off."""
    if chance.random() < 0.15:
        at = chance.randrange(len(text))
        return text[:at] + chance.choice([b"", chance.randbytes(3) + text[at + 3 :]])
    odd = [0, -1, 7, 2**31 - 1, -(2**31), 2**63 - 1, 1e300, 0.5, "", ",,", "9,x", "<b>" * 99, None, True, [], {}]
    root = json.loads(text)
    for _ in range(chance.randint(1, 6)):
        holder = root
        while True:
            key = chance.choice(list(holder) if isinstance(holder, dict) else range(len(holder)))
            if not holder[key] or not isinstance(holder[key], (dict, list)) or chance.random() < 0.1:
                break
            holder = holder[key]
        alike = [value for value in odd if type(value) is type(holder[key])]
        holder[key] = chance.choice(alike if alike and chance.random() < 0.9 else odd)
    return json.dumps(root).encode()


def main():
    names = ["month", "career", "memory", "stories", "monkey", "kills", "files", "readers", "messages"]  # the longest jobs first
    listing = "\n".join(f"  {name:9} {getattr(Trials, name).__doc__}" for name in names)
    parser = argparse.ArgumentParser("./trials", epilog=listing, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("trials", nargs="*", help="run only these")
    parser.add_argument("--share", type=float, default=1, help="run only this share of the rounds, for example 0.1")
    parser.add_argument("--seed", type=int, default=0, help="random seed; only 0, the default, updates docs/")
    parser.add_argument("--sanitize", action="store_true", help="with the address and undefined-behaviour sanitizers")
    parser.add_argument("--jobs", type=int, default=os.cpu_count(), help="how many programs run at the same time")
    parser.add_argument("--programs", required=True, help=argparse.SUPPRESS)
    options = parser.parse_args()
    if unknown := set(options.trials) - set(names):
        parser.error(f"there is no trial {', '.join(unknown)}")

    trials, failed, begun = Trials(options), False, time.time()
    with ThreadPoolExecutor(options.jobs) as pool:
        running = []
        for name in options.trials or names:
            jobs, sum_up = getattr(trials, name)()
            running.append((name, [pool.submit(job) for job in jobs], sum_up))
        for name, jobs, sum_up in running:
            failures = [job.exception() for job in jobs if job.exception()]
            line = f"{len(failures)} of {len(jobs)} FAILED" if failures else sum_up([job.result() for job in jobs])
            print(f"{name:9} {line}", *failures, sep="\n\n", flush=True)
            failed |= bool(failures)
    work = resource.getrusage(resource.RUSAGE_CHILDREN)
    minutes, work = (time.time() - begun) / 60, (work.ru_utime + work.ru_stime) / 60
    print(f"{'Failed' if failed else 'All held'} after {minutes:.0f} minutes, {work:.0f} of one processor.")
    if not failed:
        shutil.rmtree(trials.folder)
    return int(failed)


if __name__ == "__main__":
    sys.exit(main())
