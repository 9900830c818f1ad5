#include "store/platform/StoreRecords.h"

DESCRIBE(StoreProduct, id, formattedPrice, title, description, currencyCode, priceMicros)
DESCRIBE(StorePurchase, orderId, productId, token)
DESCRIBE(StoreAnswer, code, message, products, purchases)
