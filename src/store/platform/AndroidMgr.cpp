#include "store/platform/AndroidMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(AndroidMgr, SingletonComponent<AndroidMgr>, FIELDS())

void AndroidMgr::CallJavaFuncASync(const std::string&, const std::vector<std::string>&) { NotBuilt(); }
