#pragma once
// Passes the phone's messages to the game: texts like "alertButtonClicked|Yes", with an event's name and its payload,
// sent to the object "__dispatcher". For each name one callback can be registered.
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/scene/Component.h"

class NativeDispatcher : public engine::Component {
public:
    using Callback = std::function<void(const std::optional<std::string>& payload)>;  // none in a message without '|'

    static NativeDispatcher* Instance();  // made at its first use, and kept across scenes

    void RegisterEvent(const std::string& name, Callback callback) { events_[name] = std::move(callback); }
    void RemoveEvent(const std::string& name) { events_.erase(name); }

    void dispatch(const std::string& message);                                 // at once
    void Post(std::string message) { posted_.push_back(std::move(message)); }  // in the next frame, as the phone does

    void OnCreate() override;
    void OnFrame() override;

private:
    std::map<std::string, Callback> events_;
    std::deque<std::string> posted_;
};
