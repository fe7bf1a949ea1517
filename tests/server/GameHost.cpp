#include "tests/server/GameHost.h"

#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/text_format.h>
#include <zlib.h>

#include <algorithm>

#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/program/Script.h"
#include "engine/scene/Time.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "net/ServerLink.h"
#include "protocol/GameDTO.h"
#include "protocol/req.h"
#include "protocol/session_state.h"
#include "protocol/user_info_result.h"
#include "tests/protocol/Peer.h"

namespace pb = google::protobuf;
using engine::StepFailure;
using engine::Str;

namespace {

using Message = std::shared_ptr<pb::Message>;

Message New(const char* name) {
    static pb::DynamicMessageFactory& factory = *new pb::DynamicMessageFactory;  // outlives all messages
    return Message(factory.GetPrototype(Peer::Schema().FindMessageTypeByName(name))->New());
}

const pb::FieldDescriptor* Field(const pb::Message& message, const char* name) {
    return message.GetDescriptor()->FindFieldByName(name);
}

std::string KindOf(const pb::Message& request) {
    return request.GetReflection()->GetEnum(request, Field(request, "type"))->name();
}

std::string CheckedKind(const std::string& kind) {
    if (!Field(*New("req"), "type")->enum_type()->FindValueByName(kind))
        throw StepFailure("no request is called " + kind);
    return kind;
}

// "$now" stands for the server's time in milliseconds, "$now+4000" for a moment after it.
std::string WithTime(std::string text) {
    for (size_t at; (at = text.find("$now")) != text.npos;) {
        char* end = text.data() + at + 4;
        const int64_t later = *end == '+' ? std::strtoll(end, &end, 10) : 0;
        text.replace(at, end - text.data() - at, Str(engine::Time::UnixMilliseconds() + later));
    }
    return text;
}

Message With(Message message, const std::string& members) {
    struct : pb::io::ErrorCollector {
        std::string first;
        void AddError(int, pb::io::ColumnNumber, const std::string& what) override {
            first = first.empty() ? what : first;
        }
    } errors;
    pb::TextFormat::Parser parser;
    parser.AllowPartialMessage(true);
    parser.RecordErrorsTo(&errors);
    if (!parser.MergeFromString(WithTime(members), message.get())) throw StepFailure(errors.first);
    return message;
}

// The local backend's reply.
template <class Record>
Message Reply(vazizo::req::type_enum kind, vazizo::Nested<Record> vazizo::req::* member, const Record& record) {
    vazizo::req reply = OfflineProtobufBuilders::WrapResponse(kind);
    reply.*member = record;
    std::string bytes;
    if (std::string error; !vazizo::GameDTO::Write(reply, bytes, &error)) engine::Log::Error("[Server] " + error);
    Message message = New("req");
    message->ParsePartialFromString(bytes);
    return message;
}

std::string Framed(const pb::Message& request) {
    Message envelope = With(New("envelope"), "compression_type: uncompressed");
    envelope->GetReflection()->MutableMessage(envelope.get(), Field(*envelope, "uncompressed_data"))->CopyFrom(request);
    std::string bytes = envelope->SerializePartialAsString(), frame;
    for (int shift : {24, 16, 8, 0}) frame += static_cast<char>(bytes.size() >> shift);
    return frame + bytes;
}

// nullptr if the connection has ended.
Message ReadRequest(engine::LoopbackServer& line) {
    const std::string header = line.Read(4);
    if (header.size() < 4) return nullptr;
    size_t length = 0;
    for (unsigned char byte : header) length = length << 8 | byte;

    Message envelope = New("envelope"), request = New("req");
    bool isRead = envelope->ParseFromString(line.Read(length));
    const pb::Reflection& members = *envelope->GetReflection();
    const std::string packed = members.GetString(*envelope, Field(*envelope, "compressed_data"));
    if (packed.empty()) {
        request->CopyFrom(members.GetMessage(*envelope, Field(*envelope, "uncompressed_data")));
    } else {
        uLongf size = members.GetInt32(*envelope, Field(*envelope, "uncompressed_size"));
        std::string bytes(size, '\0');
        isRead = uncompress(reinterpret_cast<Bytef*>(bytes.data()), &size,
                            reinterpret_cast<const Bytef*>(packed.data()), packed.size()) == Z_OK &&
                 request->ParseFromString(bytes);
    }
    if (!isRead) engine::Log::Error("[Server] The stock library can't read a request: " + request->ShortDebugString());
    return request;
}

}  // namespace

GameHost::GameHost(const std::string& certificateFolder)
    : server_([this](engine::LoopbackServer& line) { Hold(line); }, certificateFolder) {}

GameHost::~GameHost() {
    const std::lock_guard guard(lock_);
    isEnding_ = true;
    released_.notify_all();
}

// --- The connection

void GameHost::Hold(engine::LoopbackServer& line) {
    line.ShakeHands();
    std::unique_lock guard(lock_);
    line_ = &line;
    released_.wait(guard, [this] { return !line_ || isEnding_; });
}

void GameHost::Drop() {
    const std::lock_guard guard(lock_);
    line_ = nullptr;
    underWay_.clear();
    released_.notify_all();
}

// A driven run is much faster than the game's network thread, so it waits until that thread has passed on the message.
static void AwaitNetworkThread(int tasksBefore) {
    const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(2);
    while (TaskExecutorScript::QueueCount() <= tasksBefore && std::chrono::steady_clock::now() < patience)
        std::this_thread::sleep_for(std::chrono::microseconds(100));
}

void GameHost::Serve() {
    std::unique_lock lock(lock_);
    engine::LoopbackServer* line = line_;
    lock.unlock();
    if (!line) return std::this_thread::sleep_for(std::chrono::milliseconds(5));
    while (line->HasArrived()) {
        const Message request = ReadRequest(*line);
        if (!request) return Drop();
        Hear(request);
    }
    while (!underWay_.empty() && underWay_.front().first <= engine::Time::SinceStartup()) {
        const int tasks = TaskExecutorScript::QueueCount();
        if (tasks >= ServerLink::kMostUnhandled) return;  // the game reads on in its next frame
        line->Write(underWay_.front().second);
        underWay_.pop_front();
        AwaitNetworkThread(tasks);
    }
}

// --- Requests

void GameHost::Hear(const Message& request) {
    const std::string kind = KindOf(*request);
    const pb::Reflection& members = *request->GetReflection();
    if (kind == "ping") {
        const pb::Message& ping = members.GetMessage(*request, Field(*request, "ping_data"));
        return Send(Str("type: pang pang_data { id: ", ping.GetReflection()->GetInt32(ping, Field(ping, "id")),
                        " timestamp: ", ping.GetReflection()->GetDouble(ping, Field(ping, "timestamp")),
                        " opponent_rtt: ", delay * 1000, " }"));
    }
    heard_.push_back(request);
    const auto [first, end] = answers_.equal_range(kind);
    for (auto answer = first; answer != end; ++answer) Send(answer->second);
    if (first != end) return;

    if (kind == "create_session") Queue(Session());
    if (kind == "cup_event_status_request" && cup_) SendCup();
    if (kind == "server_time_request") Send("type: server_time_response server_timestamp: $now");
    if (kind == "user_info_request") {
        OfflineBackendState profile = OfflineBackendPersistence::Load();
        const std::string user = members.GetString(*request, Field(*request, "user_info_request_data"));
        Queue(Reply(vazizo::req::type_enum::user_info_response, &vazizo::req::user_info_response_data,
                    OfflineProtobufBuilders::BuildUserInfoResult(profile, user)));
    }
}

bool GameHost::Take(const std::string& kind, const std::string& part) {
    const auto request = std::ranges::find_if(heard_, [&, wanted = CheckedKind(kind)](const Message& heard) {
        return KindOf(*heard) == wanted &&
               heard->ShortDebugString().find(engine::Replace(part, "'", "\"")) != std::string::npos;
    });
    if (request == heard_.end()) return false;
    taken_[kind] = *request;
    heard_.erase(request);
    return true;
}

bool GameHost::HasHeard(const std::string& kind) const {
    return std::ranges::any_of(
        heard_, [wanted = CheckedKind(kind)](const Message& request) { return KindOf(*request) == wanted; });
}

std::string GameHost::Untaken(const std::string& kind) const {
    std::string kinds;
    for (const Message& request : heard_)
        kinds += KindOf(*request) == kind ? " [" + request->ShortDebugString() + "]" : " " + KindOf(*request);
    return kinds;
}

// --- Replies

GameHost::Message GameHost::Session() const {
    OfflineBackendState profile = OfflineBackendPersistence::Load();
    vazizo::session_state session = OfflineProtobufBuilders::BuildSessionState(profile);
    session.current_game_state = vazizo::session_state::current_game_state_enum::not_started;  // a required field
    const std::string cup =
        cup_ ? " cup_event_status_list { cup_event_type: 'current' cup_event_status {" + cup_->DebugString() + "} }"
             : "";
    return With(Reply(vazizo::req::type_enum::session_state, &vazizo::req::session_state_data, session),
                "session_state_data {" + session_ + cup + "}");
}

// Replaces the fields that are given, also whole lists, and keeps the others.
void GameHost::ChangeCup(const std::string& members) {
    const Message changes = With(New("cup_event_status_data"), members);
    if (!cup_) cup_ = New("cup_event_status_data");
    std::vector<const pb::FieldDescriptor*> named;
    changes->GetReflection()->ListFields(*changes, &named);
    for (const pb::FieldDescriptor* field : named) cup_->GetReflection()->ClearField(cup_.get(), field);
    cup_->MergeFrom(*changes);
}

void GameHost::SendCup() {
    if (!cup_) throw StepFailure("no event is on");
    Send("type: cup_event_status_update cup_event_status_update_data {" + cup_->DebugString() + "}");
}

void GameHost::AddToSession(const std::string& members) {
    With(New("session_state"), members);
    session_ += " " + members;
}

void GameHost::Answer(const std::string& kind, const std::string& request) {
    With(New("req"), request);
    answers_.emplace(CheckedKind(kind), request);
}

void GameHost::StopAnswering(const std::string& kind) {
    answers_.erase(CheckedKind(kind));
}

void GameHost::Send(const std::string& request) {
    Queue(With(New("req"), request));
}

void GameHost::SendNonsense() {
    using google::protobuf::FieldDescriptor;
    engine::Random& random = engine::Random::Shared();
    const auto& kinds = *Peer::Schema().FindMessageTypeByName("req");
    const FieldDescriptor& type = *kinds.FindFieldByName("type");
    const FieldDescriptor& payload = *kinds.field(random.Range(0, kinds.field_count()));
    Peer peer(random.Next());
    const auto message = peer.Make("req", payload.number());
    const auto* kind =
        payload.message_type() ? type.enum_type()->FindValueByName(payload.message_type()->name()) : nullptr;
    if (kind) message->GetReflection()->SetEnum(message.get(), &type, kind);
    if (!isSilent) underWay_.emplace_back(engine::Time::SinceStartup() + delay, Framed(*message));
}

void GameHost::SendBack(const std::string& kind, const std::string& changes) {
    if (!taken_.contains(kind)) throw StepFailure("the script has taken no " + kind);
    Queue(With(taken_[kind], changes));
}

void GameHost::Queue(const Message& reply) {
    if (!isSilent) underWay_.emplace_back(engine::Time::SinceStartup() + delay, Framed(*reply));
}
