#pragma once
// The parameters of an event, put together from records. The calls can be chained:
//     ParametersBuilder({{"end_reason", "normal"}}).AddMatchParams(match).Post("match");
#include <string_view>

#include "engine/base/Json.h"

class CupEventData;
struct MatchMakingRecord;
struct MatchRecord;
struct ShopVisitRecord;
struct TutorialRecord;

class ParametersBuilder {
public:
    explicit ParametersBuilder(engine::JsonObject parameters = {}) : parameters_(std::move(parameters)) {}

    ParametersBuilder& Add(const engine::JsonObject& parameters);
    ParametersBuilder& AddDuration(double startTime);
    ParametersBuilder& AddMatchMakingParams(const MatchMakingRecord& record);
    ParametersBuilder& AddMatchParams(const MatchRecord& record);
    ParametersBuilder& AddBotMatchParams(const MatchMakingRecord& record);
    ParametersBuilder& AddTutorialParams(const TutorialRecord& record);
    ParametersBuilder& AddShopParams(const ShopVisitRecord& record);
    ParametersBuilder& AddCupEventStartParams(const CupEventData& record);
    ParametersBuilder& AddCupEventMatchParams(const CupEventData& record);
    ParametersBuilder& AddCupEventEndParams(const CupEventData& record);

    void Post(std::string_view name) const;  // does nothing while VazizoPandrel is stopped

private:
    ParametersBuilder& AddCupEventCore(const CupEventData& record, const char* step);

    engine::JsonObject parameters_;
};
