#pragma once

// What the publisher's platform knows of the player's wishes about notifications.
class PushOption {
public:
    enum class RequestType { Load, Setting };

    static constexpr bool PUSH_DEF_USE_PUSH = true;
    static constexpr bool PUSH_DEF_USE_SOUND = true;
    static constexpr bool PUSH_DEF_USE_VIBRATE = true;
    static constexpr bool PUSH_DEF_USE_OPERATION_GCM = true;
    static constexpr bool PUSH_DEF_USE_OPERATION_LOCAL = true;
    static constexpr bool PUSH_DEF_USE_NOTICE = true;
    static constexpr bool PUSH_DEF_USE_NIGHT = false;

    void SetDefault() { *this = {.lastRequestType = lastRequestType}; }
    // The platform's answer to the last request.
    void Set(bool usePush, bool useSound, bool useVibrate, bool useGCM, bool useLocal, bool useNotice,
             bool useNight);

    bool usePush = PUSH_DEF_USE_PUSH;
    bool sound = PUSH_DEF_USE_SOUND;
    bool vibrate = PUSH_DEF_USE_VIBRATE;
    bool operationGCM = PUSH_DEF_USE_OPERATION_GCM;
    bool operationLocal = PUSH_DEF_USE_OPERATION_LOCAL;
    bool useNotice = PUSH_DEF_USE_NOTICE;
    bool useNight = PUSH_DEF_USE_NIGHT;
    RequestType lastRequestType = RequestType::Load;
};
