#pragma once

#include "battle/actor/ActorTypes.h"
#include "engine/world/Listening.h"
#include "engine/world/Shared.h"

class Actor;

// One of the eleven parts of a battle unit. The unit makes it once, owns it as long as its scene object lasts,
// and sets it up anew for each life. Release can come twice, and without an Init before it.
class ActorHandle : public SharedSelf<ActorHandle> {
public:
    ActorHandle(Actor& owner, ActorHandleType handleType) : _owner(owner), _handleType(handleType) {}
    virtual ~ActorHandle() = default;
    ActorHandle(const ActorHandle&) = delete;

    virtual void Awake() {}                       // once, when all eleven exist
    virtual void Destory() {}                     // once, after a last Release
    virtual bool Init() { return true; }          // a life begins; false: the unit cannot be used
    virtual void Release() { _listening.End(); }  // it ends; overrides begin with this one
    virtual void Update(float /*_delta_time*/) {}

    Actor& owner() const { return _owner; }
    ActorHandleType handleType() const { return _handleType; }

protected:
    // Subscribes until the life ends; so it belongs into Init.
    template <class AnyEvent> void Listen(AnyEvent& event, typename AnyEvent::Listener listener) {
        _listening.Add(event, std::move(listener));
    }

    Actor& _owner;

private:
    const ActorHandleType _handleType;
    Listening _listening;
};
