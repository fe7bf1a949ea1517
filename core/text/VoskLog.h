#pragma once
// The log, with the object that a line is about.
#include "core/collections/TextOf.h"
#include "engine/base/Log.h"
#include "engine/scene/Ref.h"

class VoskLog {
public:
    template <class Message>
    static void Info(const Message& message, const engine::Entity* context = nullptr) {
        Write(engine::LogLevel::Info, Vosk::Core::TextOf(message), context);
    }
    template <class Message>
    static void Warning(const Message& message, const engine::Entity* context = nullptr) {
        Write(engine::LogLevel::Warning, Vosk::Core::TextOf(message), context);
    }
    template <class Message>
    static void Error(const Message& message, const engine::Entity* context = nullptr) {
        Write(engine::LogLevel::Error, Vosk::Core::TextOf(message), context);
    }

private:
    static void Write(engine::LogLevel level, const std::string& message, const engine::Entity* context) {
        engine::Log::Write(level, context ? engine::Str(message, " (", context->Description(), ")") : message);
    }
};
