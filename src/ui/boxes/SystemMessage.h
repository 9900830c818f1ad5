#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Graphic;
class Image;
class Text;
}  // namespace engine

class ActorData;
class AreaNumberUI;
class HeroInfoWindow_SkillSlot;

// The content of a popup that goes by itself: a line for the player, the start of a sector, a learned skill,
// the start of an expedition. MessageBoxMgr starts it.
class SystemMessage : public Component {
    DESCRIBED_COMPONENT
public:
    // With a number the banner of a battle's sector. A duration of 0 or less means the usual one.
    void Init(const std::string& _msg, int32_t number, float overrideDuration);
    void Init(int32_t talentId, const Shared<ActorData>& actorData);
    void Init();  // an expedition

    void Refresh();  // ends and empties it
    void Align();    // as high as the text needs
    void OnClosePopUp();
    void OnCloseLearnSkill();

    void SetTextMessage(float _delay_sec);
    void SetSectorStart();
    void AddSystemMassage(const std::string& _msg) { _msgList.push_back(_msg); }
    void RemoveSystemMassage();
    std::string GetSystemMessage() const { return _msgList.empty() ? "" : _msgList.front(); }
    bool IsMessageList() const { return !_msgList.empty(); }

    Ref<Text> msgText;
    Ref<Image> msgBg;
    Ref<AreaNumberUI> numberUI;  // of the sector that begins
    Ref<HeroInfoWindow_SkillSlot> learnSkill;
    Ref<Text> learnTxt;
    float fadeDuration = 0.5f;
    float _delaySecOnly = 1;

private:
    void SetAlpha(float alpha);
    void UnloadPopup();
    Routine OnTimer(float _delay_sec);
    Routine SectorStart();
    Routine StartSkillPopUp();
    Routine ExploreStart();
    Routine FadeOut(float seconds);

    std::vector<Ref<Graphic>> alphaRenderArray;  // all that fades
    RoutineHandle curTimer;
    RoutineHandle learnSkillProcess;
    float _startDuration = 0;
    float _overrideDuration = -1;
    std::vector<std::string> _msgList;
};
