#include "story/StoryMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(StoryMgr, SingletonComponent<StoryMgr>, FIELDS())

Routine StoryMgr::LoadStoryDialog(DataRef<GDS_Story>, DataRef<GDS_BattleChapter>, Ref<BattleStage>, CineType,
                                  int32_t, bool, float) { return NotBuilt(); }
Routine StoryMgr::FadeOutIn(DataRef<GDS_Story>, float, float, float) { return NotBuilt(); }
void StoryMgr::Release() { NotBuilt(); }
