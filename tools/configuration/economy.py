#!/usr/bin/env python3
"""Simulates the game's economy, and writes how players fare into docs/economy.md.

    economy.py <folder with tables> <page>           writes the page
    economy.py --check <folder with tables> <page>   fails if the page is out of date, or the game unfair

The players play ten matches a day and win half of them: races, free kicks and the career in turn. They collect what is
free and upgrade what they can."""
import re
import sys
from json import loads
from pathlib import Path
from random import Random

sys.dont_write_bytecode = True
from generate import read_tables  # noqa: E402

RUNS = 100
MATCHES_A_DAY = 10
FIRST_BALL = "6000"
MARKS = (1, 10, 30, 100, 300, 1000)
TIMED_BAGS = Path(__file__).parents[2] / "localbackend/economy/OfflineTimedBagRewardHelper.cpp"
LEAGUE_NUMBERS = ("tierId", "levelLock", "price", "prize", "xpRewardWin", "xpRewardLose")


def numbers(text):
    return [int(part) for part in text.split(",")]


class Game:
    """The tables, arranged for the simulated players."""

    def __init__(self, tables):
        general = tables["generalList"][0]
        self.free_coins = int(general["freeCoinsBonus"])
        self.wins_for_bag = int(general["timedBagsFrequencyPerVictory"])
        self.tiers = {tier["id"]: {name: int(tier[name]) for name in LEAGUE_NUMBERS}
                      for tier in tables["playerMatchesList"]}
        self.leagues, self.kicks = ([self.tiers[tier["id"]] for tier in tables["playerMatchesList"]
                                     if tier["tierGameplay"] == gameplay] for gameplay in ("TargetRace", "Penaltykick"))
        self.career_level = int(general["careerUnlockLevel"])
        self.stages = tables["careerStagesList"]
        self.medals_for_chapter = {row["id"]: int(row["requiredMedals"]) for row in tables["careerChaptersList"]}
        self.levels = {int(row["id"]): row for row in tables["xpProgressionList"]}
        self.timed_bags = {int(bag["id"]): bag for bag in tables["timedBagsList"]}
        odds = re.search(r"byTwoLeagues\[\] = \{(.*)\};", TIMED_BAGS.read_text(encoding="utf-8"))[1]
        self.timed_bag_odds = [numbers(pair) for pair in re.findall(r"\{(.*?)\}", odds)]
        self.shop_bags = {bag["itemsType"]: bag for bag in tables["bagsList"]}
        self.bag_price = next(int(row["price"]) for row in tables["purchasesList"] if row["id"] == "bag_premium")
        prices = {row["id"]: row for row in tables["purchasesOtherList"]}
        prices |= {row["productId"]: row for row in tables["purchasesOtherList"]}
        self.cards, self.upgrades = {}, {}  # cards by rarity; needed cards, prices and currencies by card
        for ball in tables["ballsList"]:
            rarity = "vip" if ball["category"] == "legendary" else ball["category"]
            self.add_card(ball["quantityId"], [rarity], ball["maxValuePerLevel"], prices[ball["purchaseId"]])
        for skill in tables["skillsList"]:
            self.add_card(skill["quantityId"], ["common", "premium", "vip"], skill["maxValuePerLevel"],
                          prices[skill["id"]])
        self.skills = [skill["quantityId"] for skill in tables["skillsList"]]
        self.balls = {rarity: [card for card in cards if card not in self.skills]
                      for rarity, cards in self.cards.items()}
        for item in tables["customizationList"]:
            if item.get("foundInBags") != "no":
                self.cards[item["rarity"]].append(item["id"])

    def add_card(self, card, rarities, cards_for_levels, prices):
        for rarity in rarities:
            self.cards.setdefault(rarity, []).append(card)
        currencies = prices["currencyList"].split(",")
        self.upgrades[card] = numbers(cards_for_levels), numbers(prices["priceList"]), currencies


class Player:
    def __init__(self, game, seed):
        self.game, self.random = game, Random(seed)
        self.coins, self.cash, self.level, self.xp = 1000, 20, 1, 0
        self.wins = self.upgrades = self.broke = 0
        self.first_upgrade = None
        self.medals = []  # for each stage of the career that is won
        self.owned = {card: [1, 0] for card in game.skills + [FIRST_BALL]}  # level and cards

    def standing(self):
        leagues = sum(league["levelLock"] <= self.level for league in self.game.leagues)
        balls = len(self.owned) - len(self.game.skills)
        return self.level, leagues, self.coins, self.cash, balls, self.upgrades, len(self.medals)

    def pick(self, things):
        return things[int(self.random.random() * len(things))]

    def take(self, card, count=1):
        if card in self.game.upgrades:  # clothes aren't counted
            self.owned.setdefault(card, [1, 0])[1] += count

    def play(self, match):
        game = self.game
        if match % MATCHES_A_DAY == 0:
            self.coins += 2 * game.free_coins
        won = self.random.random() < 0.5
        stage = self.next_stage()
        if match % 3 == 0 and self.level >= game.career_level and int(stage.get("customFee", 0)) * 5 <= self.coins:
            self.play_stage(stage, won)
        else:
            # The highest league in which he can pay five matches, or else the first.
            leagues = [league for league in (game.kicks if match % 3 == 1 else game.leagues)
                       if league["levelLock"] <= self.level]
            league = [l for l in leagues if l["price"] * 5 <= self.coins or l is leagues[0]][-1]
            self.play_tier(league, league["price"], league["prize"], won)
        while self.cash >= 2 * game.bag_price:
            self.cash -= game.bag_price
            self.open_shop_bag("premium")
        while 0 < int(game.levels[self.level]["xpNeeded"]) <= self.xp:
            self.level_up()
        for card in self.owned:
            self.upgrade(card, match)

    def play_tier(self, tier, fee, prize, won):
        self.broke += self.coins < fee
        self.coins = max(0, self.coins - fee) + won * prize
        self.xp += tier["xpRewardWin" if won else "xpRewardLose"]
        self.wins += won
        if won and self.wins % self.game.wins_for_bag == 0:
            self.open_timed_bag(tier["tierId"])

    def next_stage(self):
        """The career's next stage. Without the medals for it, or after the last, the one that brought the fewest."""
        stages, number = self.game.stages, len(self.medals)
        if number < len(stages) and sum(self.medals) >= self.game.medals_for_chapter[stages[number]["chapterId"]]:
            return stages[number]
        return stages[self.medals.index(min(self.medals))]

    def play_stage(self, stage, won):
        if stage["stageType"] == "multi":
            fee = int(stage["customFee"])
            self.play_tier(self.game.tiers[str(loads(stage["gamePlayJson"])["tierId"])], fee, 2 * fee, won)
        if not won:
            return
        medals, place = 1 + int(self.random.random() * 3), self.game.stages.index(stage)
        if place < len(self.medals):
            self.medals[place] = max(medals, self.medals[place])
            return
        self.medals.append(medals)
        prize = int(stage.get("prizeAmount", 0))
        if stage.get("prizeID") == "gold":
            self.cash += prize
        else:
            self.coins += prize

    def level_up(self):
        row = self.game.levels[self.level]
        self.xp -= int(row["xpNeeded"])
        self.level += 1
        self.coins += int(row["coinsAward"])
        self.cash += int(row["cashAward"])
        if row["bagAward"] != "none":
            self.open_shop_bag(row["bagAward"])

    def open_timed_bag(self, league):
        chance = self.random.random() * 100
        common, premium = self.game.timed_bag_odds[(league - 1) // 2]
        rarity = "common" if chance < common else "premium" if chance < premium else "vip"
        bag = self.game.timed_bags[{"common": 3100, "premium": 3104, "vip": 3108}[rarity] + league]
        low, high = (int(part) for part in bag["coinsPrizeDesc"].split("-"))
        self.coins += low + int(self.random.random() * (high - low + 1))
        self.cash += int(bag["cashPrizeDesc"])
        rarities = {"common": bag["category"] == "common", "premium": "canGetPremium" in bag, "vip": "canGetVip" in bag}
        pool = list(dict.fromkeys(card for name in rarities if rarities[name] for card in self.game.cards[name]))
        for _ in range(int(bag["cardsPrizeDesc"])):
            self.take(self.pick(pool))

    def open_shop_bag(self, rarity):
        bag = self.game.shop_bags[rarity]
        ball, count, skills = {"common": ("premium", 2, 2), "premium": ("premium", 5, 5), "vip": ("vip", 3, 10)}[rarity]
        if rarity == "premium" and self.random.random() < 0.5:
            ball, count = "vip", 1
        self.take(self.pick(self.game.balls[ball]), count)
        self.take(self.pick(self.game.skills), skills)
        for number in range(int(bag["itemsNumber"]) - 2):
            self.take(self.pick(self.game.cards["vip" if number < int(bag["vipCards"]) else "premium"]))

    def upgrade(self, card, match):
        level, cards = self.owned[card]
        needed, prices, currencies = self.game.upgrades[card]
        if level >= len(needed) or cards < needed[level]:
            return
        price, purse = prices[level - 1], "cash" if currencies[level - 1] == "cash" else "coins"
        # Keeps some coins for matches.
        if getattr(self, purse) < price * (1 if purse == "cash" else 1.5):
            return
        setattr(self, purse, getattr(self, purse) - price)
        self.owned[card][0] += 1
        self.upgrades += 1
        self.first_upgrade = self.first_upgrade or match


def play(game):
    """All players; and after each number of matches in MARKS, the median of each of their values."""
    players = [Player(game, seed) for seed in range(RUNS)]
    rows = []
    for match in range(1, MARKS[-1] + 1):
        for player in players:
            player.play(match)
        if match in MARKS:
            standings = zip(*(player.standing() for player in players))
            rows.append([match] + [sorted(values)[RUNS // 2] for values in standings])
    return players, rows


def table(names, rows):
    lines = [names, ["---:"] * len(names)] + [[f"{value:,}" for value in row] for row in rows]
    return "".join("| " + " | ".join(line) + " |\n" for line in lines)


def page(game, rows):
    leagues = [[league["tierId"], league["levelLock"], league["price"], league["prize"],
                league["prize"] // 2 - league["price"], league["xpRewardWin"], kicks["price"], kicks["prize"]]
               for league, kicks in zip(game.leagues, game.kicks)]
    league_names = ["league", "from level", "fee", "prize", "gain a match", "experience for a win",
                    "fee for free kicks", "their prize"]
    return f"""# What players earn and spend

`tools/configuration/economy.py content/configuration docs/economy.md` writes this page from the tables in
`content/configuration/`. `./test config/economy` fails when it is out of date.

## Leagues

Fees, prizes and experience rise together. A player who wins half of his matches gains a little on average.

{table(league_names, leagues)}
## A player's progress

The script simulates {RUNS} players. Each plays ten matches a day (free kicks, shooting races and stages of the career
in turn), wins half of them, and chooses the best league in which he can pay for five matches. He collects the free
coins twice a day, opens the bags that he gets for matches and levels, and buys upgrades and sometimes a bag. The wheel,
videos and achievements aren't counted. The table shows the median of all players:

{table(["matches", "level", "leagues open", "coins", "cash", "balls", "upgrades", "career stages"], rows)}
## A month in the real game

`./trials month` plays the real game for a month from its first start, with taps and swipes, and draws this plot. Its
player aims like an average one, and twice a day plays four matches and a stage of the career. He takes what is free,
buys upgrades and bags, and always plays the highest league that he can afford, where he loses more often than he wins.

![His level, coins, cash and career stage by day](month.svg)
"""


def faults(game, players, rows):
    """Problems that the game must not have."""
    late = sum(player.first_upgrade is None or player.first_upgrade > 10 for player in players)
    if late > RUNS // 20:
        yield f"{late} of {RUNS} players have no upgrade after ten matches"
    if any(player.broke for player in players):
        yield "some players can't pay the first league's fee"
    if any(len(player.medals) < len(game.stages) for player in players):
        yield "some players don't reach the career's end"
    for league in game.leagues + game.kicks:
        if league["prize"] <= 2 * league["price"]:
            yield f"league {league['tierId']}: the prize {league['prize']} must exceed two fees of {league['price']}"
    for before, after in zip(rows, rows[1:]):
        if any(now <= then for now, then in zip(after[1:2] + after[5:], before[1:2] + before[5:])):
            yield f"nothing to gain between {before[0]} and {after[0]} matches"
    for row in rows:
        fees = row[3] // game.leagues[row[2] - 1]["price"]
        if not 5 <= fees <= 40:
            yield f"after {row[0]} matches the purse holds {fees} fees of the best league"


def main(arguments):
    check = arguments[0] == "--check"
    folder, target = map(Path, arguments[check:])
    game = Game(read_tables(folder))
    players, rows = play(game)
    text = page(game, rows)
    found = list(faults(game, players, rows))
    if not check:
        target.write_text(text, encoding="utf-8")
    elif target.read_text(encoding="utf-8") != text:
        found.append(f"{target.name} is out of date; this updates it: {Path(__file__)} {folder} {target}")
    sys.exit("\n".join(found) or None)


if __name__ == "__main__":
    main(sys.argv[1:])
