#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// How an ability of an item is going to change. Abilities go by the name of their type, values as finished
// texts; an empty name hides the line.
class ItemAbilityInfoUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetAbil(const std::string& name, const std::string& current, const std::string& next);
    void SetAbilintegration(const std::string& name, const std::string& current, const std::string& next);
    void SetAbilRange(const std::string& name, const std::string& current, const std::string& next);
    void SetAbilEnhance(const std::string& name, const std::string& current, const std::string& next);
    void SetNoneAbil();  // a random one
    void Clear();
    void SetArrowActive(bool on);

    Ref<Text> txt_abil_name;
    Ref<Text> txt_curr_abil;
    Ref<Text> txt_next_abil;
    Ref<SceneObject> arrowUPObj;

private:
    bool Show(const std::string& name, const std::string& currentText);
};

// An ability that an item has once it is unlocked.
class ItemAwakeLevelInfoUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetRock(bool bRock);  // true is the unlocked look
    void SetRockText(const std::string& text);
    // Without a name it is locked.
    void SetAbil(const std::string& name, const std::string& current, const std::string& next);
    void SetNoneAbil();
    void SetArrowActive(bool on);

    Ref<Image> img_rock;
    Ref<Text> txt_rock;
    Ref<Image> img_unrock;
    Ref<Text> txt_abil_name;
    Ref<Text> txt_curr_abil;
    Ref<SceneObject> arrowUPObj;
};
