/*
 * Lists the columns of the account and constant records, in the order in which the structs declare
 * them.
 */
#include "data/tables/AccountTables.h"

DESCRIBE(GDS_AccountExp, ID, Level, ReqExp, TalentPoint, FatigueLoss)

DESCRIBE(GDS_ContentsCost, ID, ContentsCostType, Param, PriceType, Cost)

DESCRIBE(GDS_ContentsUnlock, ID, ContentsType, Param)

DESCRIBE(GDS_Constance, ID, KeyString, Val)

DESCRIBE(GDS_Constance_Shop, ID, KeyString, Cost)

DESCRIBE(GDS_Constance_Guild, ID, KeyString, Val)
