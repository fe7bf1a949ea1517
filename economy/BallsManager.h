#pragma once
// The player's balls, one for each ball of the catalogue that this client may use.
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "economy/BallObj.h"

class BallsManager : public Manager<BallsManager> {
public:
    // Takes a catalogue by ball id. Balls that the player has keep their levels and cards. The configuration, which
    // calls this, renews the bonuses afterwards.
    void initialize(const ConfigTable<int, BallJsonData>& ballsJsonsDictionary);

    bool IsBallQuantityId(int ballQuantityId) const;
    // The ball whose cards have that id, else the first common one. None before there is a catalogue.
    std::shared_ptr<BallObj> GetBallByQuantityId(int ballQuantityId) const;

private:
    ConfigTable<int, BallJsonData> ballsJsonsDictionary_;
    ConfigTable<int, BallObj> ballsDictionary_, ballsByQuantityIdDictionary_;
};
