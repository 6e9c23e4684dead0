/*
 * Turns each balance bar on or off by the currency in its object's name.
 */
#include "features/shop/screens/UIResourceBarLogic.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIResourceBarLogic, m_ResBars)

static std::string GetCurrency(const std::string& name) {
    // "2_gold" gives "gold", while "gold", "2gold" and a name of digits alone stay whole.
    const size_t digits = name.find_first_not_of("0123456789");
    return digits > 0 && digits != name.npos && name[digits] == '_' ? name.substr(digits + 1) : name;
}

void UIResourceBarLogic::ShowRes(const std::set<std::string>& currencies) {
    for (const auto& bar : m_ResBars) bar->SetActive(currencies.contains(GetCurrency(bar->GetName())));
}

}  // namespace game
