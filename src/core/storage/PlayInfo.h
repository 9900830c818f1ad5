#pragma once

#include "core/storage/IDataStorage.h"
#include "engine/world/Lasting.h"

namespace DataStorage {

// What the player has been through: the store review, new runes.
class PlayInfo : public IDataStorage {
public:
    static constexpr const char* KEY_PROLOGUE = "Prologue";
    static constexpr const char* KEY_NEW_ACTOR_SERIAL_ID = "NewActorSerialID_";
    static constexpr const char* KEY_GUEST_TO_PLATFORM_LOGIN = "GuestToPlatformLogin";
    static constexpr const char* KEY_STORE_REVIEW = "StoreReview";
    static constexpr const char* KEY_NEW_RUNE_SET_ID = "NewRuneSetID_";
    static constexpr const char* KEY_NEW_RUNE_SERIAL_ID = "NewRuneSerialID_";

    inline static Lasting<bool> usePrologue{true};
    inline static Lasting<bool> useReview;  // the player has answered the review prompt

    static bool LoadReview() { return *useReview = LoadSwitch(KEY_STORE_REVIEW, false); }
    static void SaveReview(bool isAnswered) {
        *useReview = isAnswered;
        SaveSwitch(KEY_STORE_REVIEW, isAnswered);
    }

    static void SaveNewRune(int32_t setId, uint64_t serial, bool isNew);
    static int32_t LoadNewRune(uint64_t serial);

    void Load() override { LoadReview(); }
    void Reset() override { SaveReview(false); }
};

}  // namespace DataStorage
