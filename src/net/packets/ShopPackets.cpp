/*
 * Gives each shop and tutorial packet its field list beside its base. A field added to a struct in
 * ShopPackets.h belongs in its list here as well.
 */
#include "net/packets/ShopPackets.h"

DESCRIBE_DERIVED(CS_BuyShopGambleItem, CS_Base, id)
DESCRIBE_DERIVED(SC_BuyShopGambleItem, SC_Base, id, pricetype, value, isMail, rewardlist)
DESCRIBE_DERIVED(CS_BuyProduct, CS_Base, productid, paymentid, requestid, signedrequest, isretry)
DESCRIBE_DERIVED(SC_BuyProduct, SC_Base, productid, pricetype, value, isMail, buycount, resetdate,
                 result_list, isretry)
DESCRIBE_DERIVED(CS_TutorialUpdate, CS_Base, idlist)
DESCRIBE_DERIVED(SC_TutorialUpdate, SC_Base, idlist)
