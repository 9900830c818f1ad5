#include "core/pools/PoolObjectData.h"

int32_t PoolObjectData::usableInstanceCount() const {
    return static_cast<int32_t>(_instanceList.size() + _dontRemoveInstanceList.size());
}
