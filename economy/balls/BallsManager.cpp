#include "economy/balls/BallsManager.h"

#include "config/ConfigurationManager.h"
#include "economy/balls/BallJsonData.h"
#include "engine/base/Log.h"

using namespace engine;

DESCRIBE(BallsManager) {}

void BallsManager::initialize(const ConfigTable<int, BallJsonData>& ballsJsonsDictionary) {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    int version = configuration ? configuration->CurrentClientVersionId() : 0;
    auto before = std::exchange(ballsDictionary_, {}),
         beforeByQuantityId = std::exchange(ballsByQuantityIdDictionary_, {});
    ballsJsonsDictionary_ = ballsJsonsDictionary;
    for (const auto& [id, data] : ballsJsonsDictionary) {
        if (version < data->MinClientVersion) {
            Log::Warning(
                Str("Ball  ", id, " (", data->Tag, ") is not available to this client with client version ", version));
            continue;
        }
        auto ball = std::make_shared<BallObj>();
        auto old = before.Get(id);
        if (!old) old = beforeByQuantityId.Get(data->QuantityId);
        if (old) *ball = *old;
        ball->ID = id;
        ball->BallData = data;
        ballsDictionary_.Set(id, ball);
        ballsByQuantityIdDictionary_.Set(data->QuantityId, ball);
    }
}

void BallsManager::OnUpdateContentAllowed() {}

void BallsManager::OnEnd() {}

std::shared_ptr<BallObj> BallsManager::GetBallByQuantityId(int ballQuantityId) const {
    auto ball = ballsByQuantityIdDictionary_.Get(ballQuantityId);
    return ball ? ball : ballsByQuantityIdDictionary_.Get(6000);
}

static int FallbackIdOf(const BallJsonData* ball) {
    if (ball && ball->category == BallCategory::premium) return 5006;
    if (ball && (ball->category == BallCategory::vip || ball->category == BallCategory::legendary)) return 5011;
    return 5000;
}

std::shared_ptr<BallObj> BallsManager::GetBall(int ballId) const {
    auto ball = ballsDictionary_.Get(ballId);
    return ball ? ball : ballsDictionary_.Get(FallbackIdOf(ballsJsonsDictionary_.Get(ballId).get()));
}

void BallsManager::UpdateBallQuantity(int ballId, int level, int quantity) {
    auto ball = GetBall(ballId);
    if (!ball) return;
    ball->PrevQuantity = std::exchange(ball->Quantity, quantity);
    ball->Level = level;
}

void BallsManager::UpdateBallQuantityByQuantityId(int ballQuantityId, int quantity) {
    auto ball = GetBallByQuantityId(ballQuantityId);
    if (!ball) return Log::Error(Str("[BALLS ] UpdateBallQuantity failed --> BALL not found ", ballQuantityId));
    bool isFirst = quantity == 1 || (quantity > 0 && ball->Level == 0);
    UpdateBallQuantity(ball->ID, isFirst ? 1 : ball->Level, quantity);
}
