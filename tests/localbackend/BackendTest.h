#pragma once
// The backend with the game's own tables and managers, but without a connection: the test sends, and reads the replies.
#include <gtest/gtest.h>

#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "core/TaskExecutorScript.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/balls/BallsManager.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineBackendService.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "match/skills/SkillsManager.h"
#include "protocol/session_state.h"

class BackendTest : public ::testing::Test {
protected:
    using Type = vazizo::req::type_enum;

    void SetUp() override {
        engine::SceneObject* managers = engine::World::Create("Managers");
        managers->AddComponent<TaskExecutorScript>();
        managers->AddComponent<CareerManager>();
        managers->AddComponent<BallsBonuses>();
        managers->AddComponent<BallsManager>();
        managers->AddComponent<SkillsManager>();
        player = managers->AddComponent<PlayerData>();
        configuration = managers->AddComponent<ConfigurationManager>();
        for (int frame = 0; frame < 10 && !configuration->dataReady; ++frame) {
            engine::Workers::WaitForAll();
            world.Run(0.02);
        }
        ASSERT_TRUE(configuration->dataReady);
        configuration->ParseABTestedTabs();

        *OfflineProtobufBuilders::receiver = [this](vazizo::req reply) { replies.push_back(std::move(reply)); };
        backend = OfflineBackendService::EnsureInstance();
        state = backend->State();
        state->MarkAllFtueTutorialsComplete();
        LogIn();
    }

    // Returns the first reply; all of them are in `replies`.
    vazizo::req Send(Type type, vazizo::req request = {}) {
        replies.clear();
        request.type = type;
        backend->HandleRequest(request);
        return replies.empty() ? vazizo::req{} : replies.front();
    }
    template <class Member, class Message>
    vazizo::req Send(Type type, Member vazizo::req::* member, Message message) {
        vazizo::req request;
        request.*member = std::move(message);
        return Send(type, std::move(request));
    }

    // Fills the player's managers with the saved data.
    vazizo::session_state LogIn() {
        vazizo::session_state session = *Send(Type::create_session).session_state_data;
        player->Initialize(session);
        return session;
    }

    std::vector<int> ReplyTypes() const {
        std::vector<int> types;
        for (const vazizo::req& reply : replies) types.push_back(static_cast<int>(reply.type));
        return types;
    }

    void Wait(double seconds) { world.Run(seconds, seconds); }
    static OfflineBackendState Saved() { return OfflineBackendPersistence::Load(); }

    engine::LogCapture log;
    engine::TemporaryData data;
    engine::TestWorld world;
    ConfigurationManager* configuration = nullptr;
    PlayerData* player = nullptr;
    OfflineBackendService* backend = nullptr;
    OfflineBackendState* state = nullptr;
    std::vector<vazizo::req> replies;
};
