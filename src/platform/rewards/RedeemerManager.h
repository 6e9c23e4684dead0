#pragma once

#include "platform/rewards/RedeemerDisplayMapping.h"
#include "service/Manager.h"

#include <map>
#include <memory>
#include <string>
#include <utility>

namespace QZ::Lumox {

/// Gives the label, picture and colour of rewards, from mappings that the game registers. Without a mapping they are
/// empty and white. Nothing uses it yet.
class RedeemerManager : public SubSystem {
    MANAGER(RedeemerManager, SubSystem)
public:
    /// A later mapping for the same rewards replaces the earlier one.
    void AddRedeemerTranslator(const IRedeemerTranslator& translator);

    std::string GetTextureName(const RedeemerItem& item) const;
    std::string GetLabel(const RedeemerItem& item) const;
    Colour GetQuantityTextColour(const RedeemerItem& item) const;
    Colour GetBackgroundColour(const RedeemerItem& item) const;

private:
    const IRedeemerDisplayMapping* Find(const RedeemerItem& item) const;

    /// By type and data.
    std::map<std::pair<std::string, std::string>, std::shared_ptr<IRedeemerDisplayMapping>> mappings;
};

}  // namespace QZ::Lumox
