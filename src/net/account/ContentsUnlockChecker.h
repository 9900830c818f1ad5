#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"

// Which features the server has opened for the player.
class ContentsUnlockChecker : public SingletonData<ContentsUnlockChecker> {
public:
    inline static StaticEvent<bool> eventChangedUnlockContent;

    // Closes everything again; every login reply begins with it.
    bool Initialize() override;

    bool AddContentUnlock(int32_t contentID);
    bool AddContentUnlock(GDE_ContentsType contentType, int32_t param);
    // Adds a newly granted one and tells which feature it opened.
    bool TryContentUnlock(int32_t contentID, GDE_ContentsType& contentType);
    bool IsContentUnlock(GDE_ContentsType contentType, int32_t param = 0) const;
    bool IsContentUnlock(int32_t id) const;

    // Opens nothing by itself; whoever shows locks listens to it.
    bool isAllUnlockContent() const { return _isAllUnlockContent; }
    void SetIsAllUnlockContent(bool value);

protected:
    void ReleaseInstance() override;

private:
    std::vector<int32_t> _unlockedContents;  // ids of the unlock table
    bool _isAllUnlockContent = false;
};
