#include "StandIns.h"

void AddStandIns(const std::string&, const std::string&, Content&) {}
