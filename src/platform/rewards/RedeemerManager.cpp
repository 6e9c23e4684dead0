/*
 * Collects display mappings from translators and answers questions about the look of a reward.
 * Each getter looks up the mapping through Find() and falls back to an empty text or white if
 * there is none.
 */
#include "platform/rewards/RedeemerManager.h"

#include "engine/base/Describe.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(RedeemerManager)

void RedeemerManager::AddRedeemerTranslator(const IRedeemerTranslator& translator) {
    for (const auto& mapping : translator.DisplayMappings()) {
        // Invalid mappings are skipped, so they can't hide a usable one for the same type.
        if (mapping->IsValid()) mappings[{mapping->Type, mapping->Data}] = mapping;
    }
}

const IRedeemerDisplayMapping* RedeemerManager::Find(const RedeemerItem& item) const {
    auto found = mappings.find({item.Type, item.Data});
    // The exact datum comes first and "*" second, so a mapping for "gold" beats the one for all of
    // "res". The order of registration doesn't matter between the two.
    if (found == mappings.end()) found = mappings.find({item.Type, "*"});
    return found == mappings.end() ? nullptr : found->second.get();
}

std::string RedeemerManager::GetTextureName(const RedeemerItem& item) const {
    auto* mapping = Find(item);
    return mapping ? mapping->GetTexture(item) : "";
}

std::string RedeemerManager::GetLabel(const RedeemerItem& item) const {
    auto* mapping = Find(item);
    return mapping ? mapping->GetLabel(item) : "";
}

Colour RedeemerManager::GetQuantityTextColour(const RedeemerItem& item) const {
    auto* mapping = Find(item);
    return mapping ? mapping->GetQuantityColour(item) : Colour::white;
}

Colour RedeemerManager::GetBackgroundColour(const RedeemerItem& item) const {
    auto* mapping = Find(item);
    return mapping ? mapping->GetBackgroundColour(item) : Colour::white;
}

}  // namespace QZ::Lumox
