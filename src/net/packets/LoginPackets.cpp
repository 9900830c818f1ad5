/*
 * Describes the messages for the version check, connecting, sessions, login, nickname and logout
 * by naming the fields each adds to its header. The long list for SC_AccountLogin lets a single
 * reply bring the player's balances, timers and collections.
 */
#include "net/packets/LoginPackets.h"

// In the list of CS_VersionCheck, version is a member of its own beside the one that CS_Base
// describes: a string here, a number in the header.
DESCRIBE_DERIVED(CS_ChangeNickName, CS_Base, nickname)
DESCRIBE_DERIVED(SC_ChangeNickName, SC_Base, nickname)
DESCRIBE_DERIVED(CS_CommonSession, CS_Base, userid, userkey)
DESCRIBE_DERIVED(SC_CommonSession, SC_Base, sessionkey, servertime)
DESCRIBE_DERIVED(CS_VersionCheck, CS_Base, version)
DESCRIBE_DERIVED(SC_VersionCheck, SC_Base, version, forceupdate)
DESCRIBE_DERIVED(CS_Connect, CS_Base, userid, fbsource, adflag, agent, language, pushtoken, deviceid, pushon)
DESCRIBE_DERIVED(SC_Connect, SC_Base, userid, useridx, userkey)
DESCRIBE_DERIVED(CS_AccountLogin, CS_Base, userid, userkey)
DESCRIBE_DERIVED(SC_AccountLogin, SC_Base, sessionkey, servertime, useridx, name, nickname, gold, diamond,
                 missiontoken, exp, level, maxcraftslot, presetcurslot, presetmaxslot, invenequipcount,
                 fatigue, fatiguelasttime, corruption, corruptiontime, dailydungeonticket, dailydungeontime,
                 dailydungeonpaycount, isHaveMail, maxexplore, currentbattle, herolist, craftlist, itemlist,
                 jewellist, runelist, materiallist, maplist, teamlist, presettalentlist, presetlist,
                 achievelist, guidemissionlist, unlockcontentlist, runeupgrade, attendance, weeklymissionlist,
                 personalmissionlist, tutoriallist, shoplimitlist, explorelist, explorebonus)
DESCRIBE_DERIVED(CS_AccountLogout, CS_Base)
