#pragma once

#include <vector>

#include "ui/widgets/ElementUI.h"

namespace engine {
class Image;
class Text;
class Toggle;
}  // namespace engine

// Small widgets that each show one property of a hero.

class ActorElementUI : public ElementUI {
    DESCRIBED_COMPONENT
};

// Tells which class a filter button stands for.
class ActorClassValue : public Component {
    DESCRIBED_COMPONENT
public:
    static bool IsValid(GDE_ActorClass type) {
        return type >= GDE_ActorClass::Defense && type <= GDE_ActorClass::Material;
    }

    GDE_ActorClass actorClass{};
};

class ActorElementValue : public Component {
    DESCRIBED_COMPONENT
public:
    static bool IsValid(GDE_ActorElement type) { return ElementUI::IsValidElementType(type); }

    GDE_ActorElement actorElement{};
};

// A bar of experience. Set the maximum first: it is drawn when the value is set.
class ActorExp : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t curExp() const { return _curExp; }
    void SetCurExp(int32_t value);
    void SetMaxExp(int32_t value) { _maxExp = value; }
    void Init();
    void SetActive(bool on);  // the line of its type
    void SetExp();
    void SetExpBar();  // empty without a maximum

    int32_t expType = 1;  // 1 or 2; only the first writes its number
    Ref<Image> expImage;
    Ref<Text> exp1Text;
    Ref<Text> exp2Text;
    std::vector<Ref<SceneObject>> expTextList;

private:
    int32_t _curExp = 0;
    int32_t _maxExp = 0;
};

// The lock of a hero. The server knows nothing of it.
class ActorLock : public Component {
    DESCRIBED_COMPONENT
public:
    void SetLock(bool on);
    bool IsToggleOn() const;
    void TryActorLock(uint64_t SerialID);

    Ref<Toggle> btnLcok;
};
