#include "story/StoryMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(StoryMgr, SingletonComponent<StoryMgr>, FIELDS())

Routine StoryMgr::LoadStoryDialog(DataRef<GDS_Story>, DataRef<GDS_BattleChapter>, Ref<BattleStage>, CineType,
                                  int32_t, bool, float) {
    NotBuilt();
    return {};
}

bool StoryMgr::PlayChapterIntro(int32_t) {
    NotBuilt();
    return false;
}

Routine StoryMgr::FadeOutIn(DataRef<GDS_Story>, float, float, float) {
    NotBuilt();
    return {};
}

bool StoryMgr::IsRepeat() {
    NotBuilt();
    return false;
}

void StoryMgr::Release() { NotBuilt(); }
