#pragma once

#include "lobby/bar/LobbyUI_Counters.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class UIRemainedTime;

// The counters of what comes back with time.

// How tired the team is, in percent of what it can bear. While it shows, it asks the server for the rest that is
// due.
class LobbyUI_Stamina : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    static constexpr float interval_stamina_refresh_check = 1;

    void SetStamina(int32_t value);
    void notifyChangedStamina(int32_t value) { SetStamina(value); }
    void SetActiveTimer();
    void OnStaminaMessage() {}  // the timer tells it

    Ref<Image> staminaFillImage;
    Ref<Image> staminaImage;
    Ref<Image> tooltipStaminaiImage;
    Ref<Sprite> goodSprite, normalSprite, badSprite;
    Ref<Text> timerText;
    Ref<SceneObject> _timerObj;  // the parent of the text, unless the scene names another

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void WriteTimer(int32_t seconds);

    float remain_stamina_check_delay = 0;
};

// How far the hard maps have corrupted the team; when it is full, the time until midnight cleanses it.
class LobbyUI_Corruption : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetCorruption(int32_t value);
    void notifyChangedCorruption(int32_t value) { SetCorruption(value); }

    Ref<Image> gauge;
    Ref<Text> timerText;
    Ref<UIRemainedTime> _RemainedTime;

protected:
    void OnEnable() override;
};

// Tickets for the daily dungeons. While it shows, it asks the server for the one that is due.
class LobbyUI_DungeonToken : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    static constexpr float interval_ticket_refresh_check = 1;

    void SetDailyTicket(int32_t value);
    void notifyChangedDailyTicket(int32_t value) { SetDailyTicket(value); }
    void SetActiveTimer();

    Ref<Text> valueMaxText;
    Ref<Text> timerText;
    Ref<SceneObject> _timerObj;  // the parent of the text, unless the scene names another

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void WriteTimer(int32_t seconds);

    float remain_ticket_check_delay = 0;
};
