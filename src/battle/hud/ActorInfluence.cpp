#include "battle/hud/ActorInfluence.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "core/util/Bezier.h"
#include "core/util/ExtendMath.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/localize/AlignUI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/UIAssetIcon.h"
#include "ui/windows/UIMgr.h"

DESCRIBE(SInfluenceData, startDelayTime, transTime, startValue, goalValue)
DESCRIBE(MissInfluence, transTime, xOffset, yOffset)
DESCRIBE_COMPONENT(ActorInfluence, Component,
                   FIELDS(canvasTransform, localizeText, influenceIcon, canvasGroup, randomOffsetX, zoomFirst,
                          zoomSecond, move, fade, miss, _start_pos_bone))

namespace {

struct HitText {
    const char* key;
    bool hasValue;
};

// By HitType.
constexpr HitText hitTexts[] = {
    {"hit_miss", false},      {"hit_normal", true},  {"hit_critical", true}, {"hit_normal", true},
    {"hit_block", false},     {"hit_absorb", false}, {"hit_immune", false},  {"hit_immune_force_move", false},
    {"hit_immune_cc", false}, {"hit_heal", true},    {"hit_normal", true},   {"Immortal_struck", false},
};

// Texts keep their pace in slow motion, and stand still in a pause.
float StepTime() { return Time::GetScale() > 0 ? Time::UnscaledDeltaTime() : 0; }

float SharedArea(const Rect& a, const Rect& b) {
    const float width = std::min(a.XMax(), b.XMax()) - std::max(a.x, b.x);
    const float height = std::min(a.YMax(), b.YMax()) - std::max(a.y, b.y);
    return width > 0 && height > 0 ? width * height : 0;
}

}  // namespace

void ActorInfluence::Init(const Ref<Actor>& owner, bool, bool isLeaderSkill,
                          const std::vector<std::string>& argStrings) {
    if (!argStrings.empty()) _parmaStrings = argStrings;
    _is_LeaderSkill = isLeaderSkill;
    Init_Transform(owner);
}

void ActorInfluence::Init(const Ref<Actor>& owner, const HitInfluence& hit, bool) {
    _parmaStrings.clear();
    hitInfluence = hit;
    Init_Transform(owner);
}

void ActorInfluence::Init_Transform(const Ref<Actor>& owner) {
    curOwner = owner;
    if (owner->influnceObject) GetObject()->SetParent(owner->influnceObject->GetObject());
    GetTransform().SetLocalPosition(Vector3::zero);
    GetTransform().SetLocalScale(Vector3::one);
    GetTransform().SetLocalRotation(Quaternion::identity);
    canvasTransform->SetAnchoredPosition({});
    owner->UpdateInfluencePosition();
}

// ---- Starting ----

void ActorInfluence::StartInfluence() {
    if (_parmaStrings.empty())
        StartInfluence(hitInfluence);
    else if (_parmaStrings.size() == 1)
        StartInfluence(_parmaStrings[0]);
    else
        StartInfluence(_parmaStrings[0], _parmaStrings[1]);
}

void ActorInfluence::StartInfluence(const std::string& key) {
    localizeText->RefreshFont();
    localizeText->SetLocaleKey(key);
    Begin();
}

void ActorInfluence::StartInfluence(const std::string& iconName, const std::string& key) {
    if (influenceIcon) {
        influenceIcon->iconType =
            _is_LeaderSkill ? UIAssetIcon::IconType::Condition : UIAssetIcon::IconType::Skill;
        influenceIcon->LoadImage(iconName);
    }
    localizeText->RefreshFont();
    localizeText->SetLocaleKey(key);
    if (const Ref<AlignUI_IconText> align = GetComponent<AlignUI_IconText>())
        align->AlignIconText(localizeText->localizeTarget->GetPreferredWidth());
    Begin();
}

void ActorInfluence::StartInfluence(const HitInfluence& hit) {
    SetInfluenceText(hit);
    Begin();
}

void ActorInfluence::SetInfluenceText(const HitInfluence& hit) {
    localizeText->RefreshFont();
    const size_t kind = static_cast<size_t>(hit._HitType);
    if (kind >= std::size(hitTexts)) return localizeText->SetCustomText("unknown");

    std::string key = hitTexts[kind].key;
    if (key == "hit_normal" && hit._actorType == ActorType::Player) key += "_enemy";
    if (hitTexts[kind].hasValue)
        localizeText->SetLocaleKey(key, {std::to_string(hit._HitValue)});
    else
        localizeText->SetLocaleKey(key);
}

void ActorInfluence::Begin() {
    // Over a unit they scatter; one in a hero's slot stands where it was put.
    _startPos = curOwner ? _defaultPos : Vector3::zero;
    _bStarted = true;
    _startTime = Time::UnscaledSinceStart();
    if (randomOffsetX != 0) _reverseInflunce = -_reverseInflunce;
    if (curOwner && randomOffsetX != 0) _startPos.x += ClearestOffset();

    ++_processingCount;  // no step ends the text before all have begun
    if (!zoomFirst.IsForceType())
        StartRoutine(Counted(OnProcess_Zoom()));
    else if (zoomFirst.goalValue > 0)
        SetZoom(zoomFirst, 1);
    if (!move.IsForceType())
        StartRoutine(Counted(Play(move, &ActorInfluence::SetMove)));
    else
        SetMove(move, 1);
    if (!miss.IsForceType()) StartRoutine(Counted(OnProcess_Miss()));
    if (!fade.IsForceType())
        StartRoutine(Counted(Play(fade, &ActorInfluence::SetFade)));
    else
        SetAlpha(fade.goalValue);
    if (--_processingCount == 0) StopInfluence();
}

// The units of a crowd share the room for their texts: each steps aside, to the first place that is clear of those that
// show, or else to the clearest.
float ActorInfluence::ClearestOffset() const {
    constexpr int32_t tries = 8;
    constexpr float moments[] = {0.05f, 0.25f, 0.45f};  // while it is read
    std::vector<Rect> taken[std::size(moments)];
    for (const Ref<ActorInfluence>& other :
         UIMgr::Instance()->actorInfluence()->GetComponentsInChildren<ActorInfluence>()) {
        if (other.Get() == this) continue;
        for (size_t i = 0; i < std::size(moments); ++i) {
            const float age = Time::UnscaledSinceStart() - other->_startTime + moments[i];
            if (age < other->fade.startDelayTime + other->fade.transTime / 2)
                taken[i].push_back(other->GetPlace(age));
        }
    }

    const float room = std::abs(randomOffsetX);
    const float drawn = Random::Range(0.0f, room);
    float best = 0, least = std::numeric_limits<float>::max();
    for (int32_t i = 0; i < tries && least > 0; ++i) {
        const float offset = std::fmod(drawn + room * static_cast<float>(i) / tries, room) - room / 2;
        float covered = 0;
        for (size_t moment = 0; moment < std::size(moments); ++moment) {
            Rect place = GetPlace(moments[moment]);
            place.x += offset;
            for (const Rect& other : taken[moment]) covered += SharedArea(place, other);
        }
        if (covered < least) std::tie(best, least) = std::pair(offset, covered);
    }
    return best;
}

// What it covers in the layer of all texts when it has shown for so long.
Rect ActorInfluence::GetPlace(float age) const {
    const Vector3 way = miss.IsForceType() ? GetMove(move, Math::Clamp01(age / move.transTime))
                                           : GetMiss(std::min(age * miss.transTime, 0.5f));
    const Vector3 at = UIMgr::Instance()->actorInfluence()->GetTransform().InverseTransformPoint(
        GetTransform().TransformPoint(way));
    const float width = localizeText->localizeTarget->GetPreferredWidth() + 10;
    const float height = 1.1f * static_cast<float>(localizeText->localizeTarget->GetFontSize());
    return {at.x - width / 2, at.y - height / 2, width, height};
}

// ---- The steps ----

Routine ActorInfluence::Counted(Routine step) {
    ++_processingCount;
    co_await std::move(step);
    if (--_processingCount == 0) StopInfluence();
}

Routine ActorInfluence::Play(SInfluenceData step, Setter set) {
    for (float waited = 0; waited < step.startDelayTime; waited += StepTime()) {
        (this->*set)(step, 0);
        co_await NextFrame();
    }
    for (float factor = 0; factor < 1;) {
        factor = step.IsForceType() ? 1 : Math::Clamp01(factor + StepTime() / step.transTime);
        (this->*set)(step, factor);
        co_await NextFrame();
    }
}

Routine ActorInfluence::OnProcess_Zoom() {
    co_await Play(zoomFirst, &ActorInfluence::SetZoom);
    if (zoomSecond.IsValid()) co_await Play(zoomSecond, &ActorInfluence::SetZoom);
}

Routine ActorInfluence::OnProcess_Miss() {
    for (float factor = 0; factor < 0.5f;) {
        factor = Math::Clamp01(factor + Time::DeltaTime() * miss.transTime);
        canvasTransform->SetLocalPosition(GetMiss(factor));
        co_await NextFrame();
    }
}

Vector3 ActorInfluence::GetMiss(float factor) const {
    const Vector3 end(_startPos.x, -miss.yOffset, 0);
    const Vector3 via(_startPos.x + miss.xOffset * _reverseInflunce, -miss.yOffset, 0);
    return Bezier::GetPosition(_startPos, via, end, ExtendMath::EaseOutBounce(0, 0.5f, factor));
}

void ActorInfluence::SetZoom(const SInfluenceData& step, float factor) {
    canvasTransform->SetLocalScale(_defaultScale * Math::Lerp(step.startValue, step.goalValue, factor));
}

void ActorInfluence::SetMove(const SInfluenceData& step, float factor) {
    canvasTransform->SetLocalPosition(GetMove(step, factor));
}

Vector3 ActorInfluence::GetMove(const SInfluenceData& step, float factor) const {
    const float height = Math::Lerp(step.startValue, step.goalValue, ExtendMath::EaseOutCirc(0, 1, factor));
    return _startPos + Vector3::up * height;
}

void ActorInfluence::SetFade(const SInfluenceData& step, float factor) {
    SetAlpha(Math::Lerp(step.startValue, step.goalValue, factor));
}

// It follows its unit; units and camera have moved by now.
void ActorInfluence::OnLateUpdate() {
    if (curOwner) curOwner->UpdateInfluencePosition();
}

void ActorInfluence::SetAlpha(float alpha) {
    if (canvasGroup) canvasGroup->SetAlpha(Math::Clamp01(alpha));
}

// ---- Ending ----

void ActorInfluence::StopInfluence() {
    StopAllRoutines();
    _processingCount = 0;
    if (influenceIcon) influenceIcon->UnloadImage();
    if (const Ref<ActorinfluanceContainer> container = std::exchange(_containter, nullptr))
        container->OnEndInfluence(this);
    _bStarted = false;
    curOwner = nullptr;
    ResourceMgr::Instance()->UnloadActorInfluence(this);
}

void ActorInfluence::OnDisable() {
    SetAlpha(0);
    _processingCount = 0;  // its routines have ended with it
}

void ActorInfluence::UpdatePosition() {
    const Ref<Camera> world = Camera::GetMain(), interface = UIMgr::Instance()->uiCamera;
    if (!_start_pos_bone || !world || !interface) return;
    Vector3 onScreen = world->WorldToScreenPoint(_start_pos_bone->GetPosition());
    onScreen.z = interface->nearClip;
    GetTransform().SetPosition(interface->ScreenToWorldPoint(onScreen));
    _defaultPos = GetTransform().GetPosition();
    _defaultScale = canvasTransform->GetLocalScale();
}

void ActorInfluence::UpdateLookAtCamera() {
    if (const Ref<Camera> interface = UIMgr::Instance()->uiCamera)
        GetTransform().SetForward(interface->GetTransform().GetForward());
}
