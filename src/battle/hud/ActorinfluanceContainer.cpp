#include "battle/hud/ActorinfluanceContainer.h"

#include <algorithm>

#include "battle/hud/ActorInfluence.h"

DESCRIBE_COMPONENT(ActorinfluanceContainer, Component, FIELDS())

void ActorinfluanceContainer::Init(const Ref<ActorInfluence>& text) {
    // A unit can be hit faster than its texts are shown: what is five seconds behind makes room.
    constexpr ptrdiff_t mostWaiting = 25;
    const auto isWaiting = [](const Ref<ActorInfluence>& other) { return other && !other->IsStartted(); };
    if (std::ranges::count_if(actorInfluances, isWaiting) >= mostWaiting)
        GetWaitingInfluence()->StopInfluence();

    text->GetObject()->SetActive(false);
    actorInfluances.push_back(text);
    text->SetContainer(this);
    if (!_starting.IsRunning()) StartRoutine(_starting, SetInfluance());
}

Routine ActorinfluanceContainer::SetInfluance() {
    while (const Ref<ActorInfluence> text = GetWaitingInfluence()) {
        text->GetObject()->SetActive(true);
        text->StartInfluence();
        co_await WaitSeconds(_delaySec);
    }
}

Ref<ActorInfluence> ActorinfluanceContainer::GetWaitingInfluence() const {
    for (const Ref<ActorInfluence>& text : actorInfluances)
        if (text && !text->IsStartted()) return text;
    return nullptr;
}

bool ActorinfluanceContainer::IsThereWaitingInfluence() const { return GetWaitingInfluence() != nullptr; }

void ActorinfluanceContainer::OnEndInfluence(const Ref<ActorInfluence>& text) {
    std::erase(actorInfluances, text);
}

void ActorinfluanceContainer::RemoveAllToPool() {
    for (const Ref<ActorInfluence>& text : std::exchange(actorInfluances, {}))
        if (text) text->StopInfluence();
    StopRoutine(_starting);
}
