#pragma once
// The true date, even if the player changes the device's clock: a time service is asked now and then, and in between a
// clock counts that the player can't change. With the local backend, or without a network, the device's clock is used.
#include <functional>
#include <string>

#include "core/Manager.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/Routine.h"

class DateTimeManager : public Manager<DateTimeManager> {
public:
    using DateTime = engine::DateTime;

    std::string requestURL = "https://time.tessaron.example/v1/timestamp";
    int64_t trustThreshold = 300;  // seconds that the device's clock may be wrong; also the time between requests
    bool resetDateOnRequestFail = false;  // otherwise the last good answer stays valid
    bool stopRequestFlag = false;         // cancels the running request

    static DateTimeManager* Instance() { return Get(); }
    static double GetRealTimeSinceStartup();  // seconds
    static double GetUpTime();                // seconds since the device was started; negative after 24 days

    // A date is valid if it is based on an answer of the service.
    void GetDate(DateTime& now, bool& dateIsValid) const;

    // Seconds since `lastDate`, which moves on to now. False when neither date is valid.
    bool GetDeltaSeconds(DateTime& lastDate, bool& lastDateWasValid, int64_t& deltaSeconds) const;
    // The same. `onValidationFinished` tells whether the service confirms the date; false after `timeout` seconds.
    void GetDeltaSecondsWithValidation(DateTime& lastDate, bool& lastDateWasValid, int64_t& deltaSeconds, float timeout,
                                       std::function<void(bool)> onValidationFinished);
    // The same, but asks the service first if neither date is valid.
    using DeltaHandler = std::function<void(DateTime date, bool isValid, int64_t deltaSeconds)>;
    void GetDeltaSecondsAsync(DateTime lastDate, bool lastDateWasValid, DeltaHandler onFinished);

    bool IsRequestingDateTime() const { return inRequestDateTime_; }

    void OnCreate() override;
    void OnApplicationPause(bool paused) override;

private:
    struct Estimate {
        DateTime device, date;
        int64_t sinceRequest;  // seconds
        bool deviceIsTrusted;
    };
    Estimate EstimateNow() const;

    engine::Routine RefreshDateTime(double deltaSeconds);
    engine::Routine RequestDateTime();
    engine::Routine FinishRequest();  // the one under way, or a new one
    engine::Routine ValidateDateTime(DateTime dateTime, float timeout, std::function<void(bool)> onValidationFinished);
    engine::Routine GetDateTimeAsync(DateTime dateTime, bool dateIsValid, DeltaHandler onFinished);
    void OnRequestSuccess(int64_t unixTimeStamp);
    void OnRequestFailure();
    void Remember(DateTime date, bool isValid);

    bool inRequestDateTime_ = false;
    DateTime lastReqDateTime_;
    bool lastReqSuccessful_ = false;
    double lastReqTimestamp_ = 0;
    float halfRtt_ = 0;  // half the time of a request in seconds, smoothed
};
