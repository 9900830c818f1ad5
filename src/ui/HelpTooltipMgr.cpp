/*
 * Registers the component without fields. The methods pass to NotBuilt and do not touch isStart,
 * the flag from which IsEnd answers.
 */
#include "ui/HelpTooltipMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(HelpTooltipMgr, SingletonComponent<HelpTooltipMgr>, FIELDS())

void HelpTooltipMgr::InitHelpList(const std::vector<Ref<HelpTooltip>>&) { NotBuilt(); }

void HelpTooltipMgr::OnProcessHelpTooltip() { NotBuilt(); }

void HelpTooltipMgr::Release() { NotBuilt(); }

void HelpTooltipMgr::FocusTarget(const Ref<HelpTooltip>&, bool) { NotBuilt(); }
