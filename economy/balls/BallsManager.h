#pragma once
// The player's balls, one for each ball of the catalogue that this client may use.
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "economy/balls/BallObj.h"

class BallsManager : public Manager<BallsManager> {
public:
    // Takes a catalogue by ball id. Balls that the player has keep their levels and cards. The configuration, which
    // calls this, renews the bonuses afterwards.
    void initialize(const ConfigTable<int, BallJsonData>& ballsJsonsDictionary);

    std::shared_ptr<BallObj> CurrentBall;  // the one that the player shoots with

    // The player's ball of that id, else the one that stands in for its category. None before there is a catalogue.
    std::shared_ptr<BallObj> GetBall(int ballId) const;
    bool IsBallQuantityId(int ballQuantityId) const;
    // The ball whose cards have that id, else the first common one. None before there is a catalogue.
    std::shared_ptr<BallObj> GetBallByQuantityId(int ballQuantityId) const;
    int GetPossibleBallUpgradeCount() const;  // balls whose cards allow a higher level

    void UpdateBallQuantity(int ballId, int level, int quantity);
    void UpdateBallQuantityByQuantityId(int ballQuantityId, int quantity);  // the first cards unlock the ball

private:
    ConfigTable<int, BallJsonData> ballsJsonsDictionary_;
    ConfigTable<int, BallObj> ballsDictionary_, ballsByQuantityIdDictionary_;
};
