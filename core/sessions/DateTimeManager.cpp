#include "core/sessions/DateTimeManager.h"

#include <algorithm>
#include <cmath>

#include "core/native/PluginsUtils.h"
#include "engine/device/DeviceProfile.h"
#include "engine/net/Http.h"
#include "engine/scene/Time.h"

using engine::DateTime;
using engine::Routine;
using engine::Time;
using engine::TimeSpan;

DESCRIBE(DateTimeManager) {
    FIELDS(requestURL, trustThreshold, resetDateOnRequestFail);
}

double DateTimeManager::GetRealTimeSinceStartup() {
    return PluginsUtils::GetBaseRealtimeSinceStartup();
}
double DateTimeManager::GetUpTime() {
    return Time::TickCount() * 0.001;
}

void DateTimeManager::OnCreate() {
    Remember(DateTime::UtcNow(), false);
    StartRoutine(RefreshDateTime(static_cast<double>(trustThreshold)));
}

void DateTimeManager::OnApplicationPause(bool paused) {
    if (!paused && !inRequestDateTime_) StartRoutine(RequestDateTime());
}

// --- The date

DateTimeManager::Estimate DateTimeManager::EstimateNow() const {
    Estimate now;
    now.device = DateTime::UtcNow();
    now.sinceRequest = engine::ToInt64(GetRealTimeSinceStartup() - lastReqTimestamp_) - engine::RoundToInt(halfRtt_);
    now.date = lastReqDateTime_ + TimeSpan::FromMilliseconds(now.sinceRequest * 1000);
    now.deviceIsTrusted = std::abs((now.device - now.date).TotalSeconds()) <= static_cast<double>(trustThreshold);
    return now;
}

void DateTimeManager::GetDate(DateTime& now, bool& dateIsValid) const {
    Estimate estimate = EstimateNow();
    now = estimate.deviceIsTrusted ? estimate.device : estimate.date;
    dateIsValid = lastReqSuccessful_;
}

bool DateTimeManager::GetDeltaSeconds(DateTime& lastDate, bool& lastDateWasValid, int64_t& deltaSeconds) const {
    DateTime now;
    bool wasValid = lastDateWasValid;
    GetDate(now, lastDateWasValid);
    deltaSeconds = engine::ToInt64((now - lastDate).TotalSeconds());
    lastDate = now;
    return wasValid || lastDateWasValid;
}

void DateTimeManager::GetDeltaSecondsWithValidation(DateTime& lastDate, bool& lastDateWasValid, int64_t& deltaSeconds,
                                                    float timeout, std::function<void(bool)> onValidationFinished) {
    if (GetDeltaSeconds(lastDate, lastDateWasValid, deltaSeconds))
        onValidationFinished(true);
    else
        StartRoutine(ValidateDateTime(lastDate, timeout, std::move(onValidationFinished)));
}

void DateTimeManager::GetDeltaSecondsAsync(DateTime lastDate, bool lastDateWasValid, DeltaHandler onFinished) {
    int64_t deltaSeconds;
    if (GetDeltaSeconds(lastDate, lastDateWasValid, deltaSeconds))
        onFinished(lastDate, true, deltaSeconds);
    else
        StartRoutine(GetDateTimeAsync(lastDate, lastDateWasValid, std::move(onFinished)));
}

Routine DateTimeManager::GetDateTimeAsync(DateTime dateTime, bool dateIsValid, DeltaHandler onFinished) {
    co_await FinishRequest();
    int64_t deltaSeconds;
    bool isValid = GetDeltaSeconds(dateTime, dateIsValid, deltaSeconds);
    onFinished(dateTime, isValid, deltaSeconds);
}

Routine DateTimeManager::ValidateDateTime(DateTime dateTime, float timeout,
                                          std::function<void(bool)> onValidationFinished) {
    constexpr double slot = 0.6;  // seconds: at most one request in each slot
    double start = GetRealTimeSinceStartup(), passed = 0;
    for (int attempt = 1; passed < timeout; ++attempt) {
        co_await engine::RealSeconds(std::max(0.0, attempt * slot - passed));
        co_await FinishRequest();
        passed = GetRealTimeSinceStartup() - start;
        if (!lastReqSuccessful_) continue;
        double difference = (dateTime - lastReqDateTime_).TotalSeconds() + passed;
        onValidationFinished(std::abs(difference) <= static_cast<double>(trustThreshold));
        co_return;
    }
    onValidationFinished(false);
}

// --- The time service

Routine DateTimeManager::RefreshDateTime(double deltaSeconds) {
    for (;;) {
        StartRoutine(RequestDateTime());
        co_await engine::RealSeconds(deltaSeconds);
        while (inRequestDateTime_) co_await engine::RealSeconds(1);
    }
}

Routine DateTimeManager::FinishRequest() {
    if (!inRequestDateTime_) co_await RequestDateTime();
    while (inRequestDateTime_) co_await engine::EndOfFrame();
}

// The seconds since 1970 in an answer like {"error":"ok","data":1700000000}; 0 in any other, and when they can't be
// true.
static int64_t ReadAnswer(const engine::HttpReply& reply) {
    engine::Json answer;
    if (!reply.error.empty() || !engine::ParseJson(reply.body, answer)) return 0;
    int64_t seconds = answer["error"].Text() == "ok" ? answer["data"].Integer() : 0;
    constexpr int64_t earliest = 1'577'836'800, latest = 253'402'300'799;  // 2020 to 9999
    return seconds >= earliest && seconds <= latest ? seconds : 0;
}

Routine DateTimeManager::RequestDateTime() {
    struct UnderWay {
        explicit UnderWay(bool& flag) : flag(flag) { flag = true; }
        ~UnderWay() { flag = false; }  // also when the routine is stopped
        bool& flag;
    } underWay(inRequestDateTime_);

    if (AndroidNativePlugins::ShouldSkipOptionalNativeSdks() ||
        engine::DeviceProfile::Current().reachability == engine::Reachability::None) {
        OnRequestSuccess(engine::ToInt64((DateTime::UtcNow() - DateTime::UnixEpoch()).TotalSeconds()));
        co_return;
    }
    double start = GetRealTimeSinceStartup();
    engine::HttpCall call({engine::Str(requestURL, "?nocache=", Time::TickCount())});
    while (!call.IsDone()) {
        co_await engine::EndOfFrame();
        if (!std::exchange(stopRequestFlag, false)) continue;
        co_return;
    }
    const engine::HttpReply& reply = call.Reply();
    if (reply.error.empty())
        halfRtt_ += (static_cast<float>(GetRealTimeSinceStartup() - start) * 0.5f - halfRtt_) * 0.25f;
    if (int64_t seconds = ReadAnswer(reply))
        OnRequestSuccess(seconds);
    else
        OnRequestFailure();
}

void DateTimeManager::OnRequestSuccess(int64_t unixTimeStamp) {
    Remember(DateTime::UnixEpoch() + TimeSpan::FromMilliseconds(unixTimeStamp * 1000), true);
}
void DateTimeManager::OnRequestFailure() {
    if (resetDateOnRequestFail) Remember(DateTime::UtcNow(), false);
}
void DateTimeManager::Remember(DateTime date, bool isValid) {
    lastReqDateTime_ = date;
    lastReqSuccessful_ = isValid;
    lastReqTimestamp_ = GetRealTimeSinceStartup();
}
