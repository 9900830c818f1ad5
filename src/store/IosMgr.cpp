#include "store/IosMgr.h"

DESCRIBE_COMPONENT(IosMgr, SingletonComponent<IosMgr>, FIELDS())
