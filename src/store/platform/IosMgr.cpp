#include "store/platform/IosMgr.h"

DESCRIBE_COMPONENT(IosMgr, SingletonComponent<IosMgr>, FIELDS())
