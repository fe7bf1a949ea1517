#include "events/entry/SpecialEventTicketItem.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "economy/bags/UIOpenBagPage.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Rigidbody.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "ui/shell/UIData.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

using namespace engine;

DESCRIBE(SpecialEventTicketItem) {
    FIELDS(rigid, effectAnim, ticketAnim, ticket, ticketBack, canHide, finished);
    METHODS(OnTicketClick);
}

void SpecialEventTicketItem::InitPos(SceneObject* dest, const Vector3& startDir) {
    destination_ = dest;
    firstPos_ = Owner().Position() + startDir;
    canHide = true;
}

void SpecialEventTicketItem::OnShow() {
    constexpr float kWidth = 0.56f;  // metres, however large the event's picture is
    Owner().SetActive(true);
    ticketAnim->Play("TicketFloating@");
    StopAllRoutines();
    StartRoutine(Fly());
    for (SpriteRenderer* face : {ticket.Get(), ticketBack.Get()}) {
        face->sprite = UIData::Get()->GetSpecialEventTicketIcon();
        face->unitsPerMetre = face->sprite->size.x / kWidth;
    }
}

void SpecialEventTicketItem::OnTicketClick() {
    const UIPage* page = UIManager::Get()->ActivePage();
    if (auto* bagPage = page ? page->Get<UIOpenBagPage>() : nullptr) bagPage->Signal_OnTicketItemRelease();
}

void SpecialEventTicketItem::Tumble() const {
    Random& chance = Random::Shared();
    rigid->AddTorqueImpulse({chance.Range(-10.0f, 10.0f), chance.Range(-10.0f, 5.0f), chance.Range(-10.0f, 10.0f)});
}

void SpecialEventTicketItem::Approach(const Vector3& point, float share) const {
    Owner().SetPosition(Lerp(Owner().Position(), point, share));
}

Routine SpecialEventTicketItem::Fly() {
    co_await Arrive();
    co_await Rest();
    co_await Throw();
}

Routine SpecialEventTicketItem::Arrive() {
    constexpr float kNear = 0.06f, kSoundAt = 0.4f;
    Tumble();
    while (Distance(Owner().Position(), firstPos_) > kNear) {
        Approach(firstPos_, 4 * TimeManager::deltaTime());
        co_await NextFrame();
    }
    const Vector3 place = destination_->Position();
    for (float t = 0; t < 1;) {
        const bool wasSilent = t <= kSoundAt;
        t += TimeManager::deltaTime();
        Approach(place, t * t);
        if (wasSilent && t > kSoundAt) GameAudioManager::Instance()->PlaySound("achievement", 0.7f);
        co_await NextFrame();
    }
}

Routine SpecialEventTicketItem::Rest() {
    rigid->SetKinematic(true);
    effectAnim->Play("event_ticket_glow");
    canHide = false;
    while (!canHide && Angle(Owner().Rotation(), destination_->Rotation()) > 1) {
        Owner().SetRotation(Lerp(Owner().Rotation(), destination_->Rotation(), 4 * TimeManager::deltaTime()));
        co_await NextFrame();
    }
    effectAnim->Play("event_ticket_glow_end");
    while (!canHide) co_await NextFrame();
}

Routine SpecialEventTicketItem::Throw() {
    constexpr float kReach = 0.7f, kThere = 0.1f, kAlmostThere = 0.25f;
    ticketAnim->Play("TicketTap@");
    GameAudioManager::Instance()->PlaySound("menu_winner_opponent");
    GameAudioManager::Instance()->PlaySound("menu_panel");
    CameraManager::Instance()->shake()->RandomShake(0.016f, 5, 0.33f);
    co_await Seconds(0.3);

    rigid->SetKinematic(false);
    Tumble();
    const Vector3 end = Owner().Position() + Vector3{dir.x, dir.y, 0} * kReach;
    for (float left = kReach; left > kThere; co_await NextFrame()) {
        Approach(end, 2 * TimeManager::deltaTime());
        left = Distance(Owner().Position(), end);
        if (left >= kAlmostThere || !onAnimationFinish) continue;
        finished = true;
        std::exchange(onAnimationFinish, {})();
    }
}
