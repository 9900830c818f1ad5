/*
 * Fills a row of slots from a list of heroes or from a battle group, and finds slots again by
 * slot, unit id, hero or background. Both ways of filling match slots and entries by position. The
 * lookups share IndexOf, which passes over missing slots, so a null argument finds nothing.
 */
#include "screens/heroes/prepare/BattleActorSlotGroupUI.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/widgets/ActorCardSlotUI.h"
#include "screens/heroes/widgets/ActorSlotUI.h"

DESCRIBE_COMPONENT(BattleActorSlotGroupUI, Component,
                   FIELDS(actorSlotArray, slotBGArray, index, leaderSkillIndex))

// Of the first one that is there and fits.
template <class T, class Fits> static int32_t IndexOf(const std::vector<Ref<T>>& list, const Fits& fits) {
    const auto found = std::ranges::find_if(list, [&](const Ref<T>& one) { return one && fits(one); });
    return found == list.end() ? -1 : static_cast<int32_t>(found - list.begin());
}

void BattleActorSlotGroupUI::Init(const std::vector<Shared<ActorData>>& _actor_array) {
    if (_actor_array.size() != actorSlotArray.size()) return;
    for (size_t i = 0; i < actorSlotArray.size(); ++i) {
        if (!actorSlotArray[i]) continue;
        actorSlotArray[i]->Init(_actor_array[i], false, 0);
        // FindLeaderSkillActor answers false for every hero, so each card is told false here.
        if (const auto card = actorSlotArray[i]->GetComponent<ActorCardSlotUI>())
            card->SetSelectImage(FindLeaderSkillActor(_actor_array[i]));
    }
}

// `_is_dead` counts just without `_only_valid_serial`, because owned heroes are drawn from their
// own data and not from the entry.
void BattleActorSlotGroupUI::Init(const BattleActorDataGroup& _group, bool _only_valid_serial,
                                  bool _is_dead) {
    if (actorSlotArray.empty()) return Log::DebugError("invalid actorSlotList");
    int32_t position = 0;
    for (const Ref<ActorSlot>& slot : actorSlotArray) {
        // Counted before the slot is tested, so that a missing slot uses up its entry: with slot 1
        // absent, slot 2 still gets entry 2.
        const BattleActorData entry = _group.GetActor(position++);
        if (!slot) continue;
        if (!entry.IsValidActor()) {
            slot->Clear();
        } else if (_only_valid_serial) {
            slot->Init(ActorDataMgr::Instance()->FindActor(entry.actorSerial), false, 0);
        } else {
            slot->Init(entry);
            if (_is_dead) SetDeadImage(entry, slot);
        }
    }
}

void BattleActorSlotGroupUI::Clear() {
    for (const Ref<ActorSlot>& slot : actorSlotArray)
        if (slot) slot->Clear();
}

// Sets the mark both ways: health 0 turns it on, 1 or more turns it off. Slots that are not an
// ActorSlotUI are passed over.
void BattleActorSlotGroupUI::SetDeadImage(const BattleActorData& _actor_data, const Ref<ActorSlot>& _slot) {
    if (const auto slot = RefCast<ActorSlotUI>(_slot))
        slot->SetDeadImg(_actor_data.IsValidActor() && _actor_data.defaultHealth < 1);
}

void BattleActorSlotGroupUI::SetRaycast(bool _is_raycast) {
    for (const Ref<ActorSlot>& slot : actorSlotArray)
        if (const auto group = slot ? slot->GetComponent<CanvasGroup>() : nullptr)
            group->SetTakesHits(_is_raycast);
}

int32_t BattleActorSlotGroupUI::GetSlotIndex(const Ref<ActorSlot>& _slot) const {
    return IndexOf(actorSlotArray, [&](const auto& slot) { return slot == _slot; });
}

// An id of 0 or less is refused first, so it cannot match a slot that reports such an id.
int32_t BattleActorSlotGroupUI::GetSlotIndex(int32_t _actor_id) const {
    return IndexOf(actorSlotArray,
                   [&](const auto& slot) { return _actor_id > 0 && slot->actorID() == _actor_id; });
}

int32_t BattleActorSlotGroupUI::GetSlotIndex(const Shared<ActorData>& _data) const {
    // The test of `_data` keeps null from matching a slot without a hero.
    return IndexOf(actorSlotArray, [&](const auto& slot) { return _data && slot->curActorData() == _data; });
}

// The result counts in slotBGArray, so it fits actorSlotArray only while both are in the same
// order.
int32_t BattleActorSlotGroupUI::GetSlotIndex(const Ref<SceneObject>& _game_obj) const {
    return IndexOf(slotBGArray, [&](const auto& background) { return background == _game_obj; });
}
