#include "core/json/ArrayUtils.h"

namespace QZ {

std::string ArrayUtils::Join(const List& items, char separator) {
    std::string joined;
    bool isFirst = true;
    for (const Value& item : items) {
        if (item.IsNone()) continue;
        if (!isFirst) joined += separator;
        isFirst = false;
        item.AppendText(joined);
    }
    return joined;
}

}  // namespace QZ
