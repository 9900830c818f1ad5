/*
 * Turns the name that a task gives into an object of the scene. The search by name alone gathers
 * the namesakes on the tutorial layer, lets the active window decide which one to take, and falls
 * back on a plain search when that yields nothing. The search below a parent knows neither layers
 * nor windows. Nothing is remembered between calls, so each sees the scene as it is.
 */
#include "story/tutorial/TutorialObjectFinder.h"

#include <algorithm>

#include "data/GameConst.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorData.h"
#include "screens/heroes/widgets/ActorCardSlotUI.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

using Objects = std::vector<Ref<SceneObject>>;

Objects FindCandidates(std::string_view name) {
    const int32_t layer = Layers::Find(GameConst::TUTORIAL_LAYER);
    Objects found;
    for (const Ref<Transform>& each : Scenes::FindComponents<Transform>())
        if (each->GetObject()->layer == layer && each->GetName() == name) found.push_back(each->GetObject());
    // The order decides ties: both ways of picking keep the first of equals, so the object that
    // the scene listed last wins.
    std::ranges::reverse(found);
    return found;
}

// A card is only good when its hero is one of the two that lessons use up, and is needed nowhere.
bool HoldsUnfitCard(const SceneObject& object) {
    // An object without a card, or a card without a hero, is not unfit; only a hero can rule it
    // out.
    const Ref<ActorCardSlotUI> card = object.GetComponentInChildren<ActorCardSlotUI>();
    const Shared<ActorData> hero = card ? card->curActorData() : nullptr;
    return hero && (hero->IsLockActor || hero->isTeamMember() || hero->isExploreTeamMember ||
                    (hero->actorID() != 1001 && hero->actorID() != 1021));
}

// Takes the highest sibling index, where other windows take the lowest. With fit cards at 2 and 4
// and a locked hero at 5, the one at 4 is picked. The bar starts at 0, so an object must stand
// above index 0 to be picked here.
Ref<SceneObject> PickInHeroWindow(const Objects& candidates) {
    constexpr int32_t tutorialThatTakesAnyCard = 6;
    const bool takesAny = TutorialMgr::Instance()->curTutorialID() == tutorialThatTakesAnyCard;
    Ref<SceneObject> pick;
    for (const Ref<SceneObject>& each : candidates)
        if ((takesAny || !HoldsUnfitCard(*each)) &&
            each->GetSiblingIndex() > (pick ? pick->GetSiblingIndex() : 0))
            pick = each;
    return pick;
}

Ref<SceneObject> Pick(std::string_view name, const Objects& candidates) {
    const Ref<UIMgr> windows = UIMgr::Instance();
    // Must come before the minimum below, which may not be asked of an empty range.
    if (candidates.empty()) return nullptr;
    if (windows->IsActiveWindow(WindowType::actorInfo)) return PickInHeroWindow(candidates);
    // In this window only names containing "Btn" are picked by layer; others return null and so go
    // to the plain search.
    if (windows->IsActiveWindow(WindowType::combatPrepare) && name.find("Btn") == name.npos) return nullptr;
    return std::ranges::min(candidates, TutorialComparer::GetLowSiblingGO());
}

}  // namespace

int32_t TutorialComparer_LowSiblingGO::Compare(const Ref<SceneObject>& left, const Ref<SceneObject>& right) {
    // A missing object gets the largest index, so it sorts last and two missing ones are equal,
    // which keeps the order consistent for the standard algorithms.
    const size_t a = left ? left->GetSiblingIndex() : SIZE_MAX,
                 b = right ? right->GetSiblingIndex() : SIZE_MAX;
    return a < b ? -1 : a > b ? 1 : 0;
}

Ref<SceneObject> TutorialObjectFinder::FindTutorialObject(std::string_view name) {
    if (name.empty() || TutorialMgr::Instance()->curTutorialID() < 0) return nullptr;
    const Ref<SceneObject> pick = Pick(name, FindCandidates(name));
    // The fallback ignores the layer, the sibling index and the fitness of a card.
    return pick ? pick : Scenes::FindObject(name);
}

Ref<SceneObject> TutorialObjectFinder::FindTutorialObject(std::string_view name,
                                                          const Ref<SceneObject>& parent) {
    // Needs no running entry, unlike the search above, and takes the first exact match.
    if (name.empty() || !parent) return nullptr;
    for (const Ref<Transform>& each : parent->GetComponentsInChildren<Transform>())
        if (each->GetName() == name) return each->GetObject();
    return nullptr;
}
