#include "battle/hud/ActorinfluanceContainer.h"

#include "battle/hud/ActorInfluence.h"

DESCRIBE_COMPONENT(ActorinfluanceContainer, Component, FIELDS())

void ActorinfluanceContainer::Init(const Ref<ActorInfluence>& text) {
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

void ActorinfluanceContainer::OnEndInfluence(const Ref<ActorInfluence>& text) { std::erase(actorInfluances, text); }

void ActorinfluanceContainer::RemoveAllToPool() {
    for (const Ref<ActorInfluence>& text : std::exchange(actorInfluances, {}))
        if (text) text->StopInfluence();
    StopRoutine(_starting);
}
