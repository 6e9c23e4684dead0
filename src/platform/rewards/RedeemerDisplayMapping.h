/*
 * Describes how rewards look, behind one interface with a fixed and a computed variant. A
 * translator hands over a list of mappings, and the RedeemerManager files the valid ones by type
 * and data. Later it passes the reward in question to the getters, which the fixed variant ignores
 * and the computed one uses for texture and label.
 */
#pragma once

#include "core/runtime/Action.h"
#include "engine/base/maths/Colour.h"
#include "platform/rewards/RedeemerItem.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// How rewards of one kind look: those with one datum, or with "*" all of them.
class IRedeemerDisplayMapping {
public:
    IRedeemerDisplayMapping(std::string type, std::string data) : Type(std::move(type)), Data(std::move(data)) {}
    // Mappings are held by pointers to this base, so destroying one through it must reach the
    // derived class.
    virtual ~IRedeemerDisplayMapping() = default;

    // Type and Data are copied into the manager's key on registration. Changing them afterwards
    // doesn't move the mapping to other rewards.
    std::string Type;
    std::string Data;

    bool UseForAllData() const { return Data == "*"; }

    virtual std::string GetTexture(const RedeemerItem& item) const = 0;
    virtual Colour GetQuantityColour(const RedeemerItem& item) const = 0;
    virtual Colour GetBackgroundColour(const RedeemerItem& item) const = 0;
    virtual std::string GetLabel(const RedeemerItem& item) const = 0;
    // The manager asks this once, while registering, and leaves out a mapping that answers false.
    virtual bool IsValid() const = 0;
};

/// The same look for all of its rewards.
class RedeemerStaticDisplayMapping : public IRedeemerDisplayMapping {
public:
    RedeemerStaticDisplayMapping(std::string type, std::string data, std::string texture, std::string label,
                                 const Colour& quantityColour = Colour::white,
                                 const Colour& backgroundColour = Colour::white);
    explicit RedeemerStaticDisplayMapping(const Value& data);

    std::string Texture;
    std::string Label;
    Colour QuantityColour;
    Colour BackgroundColour;

    std::string GetTexture(const RedeemerItem&) const override { return Texture; }
    Colour GetQuantityColour(const RedeemerItem&) const override { return QuantityColour; }
    Colour GetBackgroundColour(const RedeemerItem&) const override { return BackgroundColour; }
    std::string GetLabel(const RedeemerItem&) const override { return Label; }
    // All four texts are needed. A mapping for "iron" with a texture but no label is refused as a
    // whole, so a mapping for "*" can serve instead.
    bool IsValid() const override { return !Texture.empty() && !Label.empty() && !Type.empty() && !Data.empty(); }
};

/// Texture and label depend on the reward.
class RedeemerDynamicDisplayMapping : public IRedeemerDisplayMapping {
public:
    using TextOfItem = Function<std::string, const RedeemerItem&>;

    RedeemerDynamicDisplayMapping(std::string type, std::string data, const TextOfItem& texture,
                                  const TextOfItem& label, const Colour& quantityColour,
                                  const Colour& backgroundColour);

    // Called again at each query, so the text can follow the reward: a function returning "any "
    // plus the data gives "any iron" for iron.
    TextOfItem Texture;
    TextOfItem Label;
    Colour QuantityColour;
    Colour BackgroundColour;

    std::string GetTexture(const RedeemerItem& item) const override { return Texture(item); }
    Colour GetQuantityColour(const RedeemerItem&) const override { return QuantityColour; }
    Colour GetBackgroundColour(const RedeemerItem&) const override { return BackgroundColour; }
    std::string GetLabel(const RedeemerItem& item) const override { return Label(item); }
    // The functions aren't checked, so a mapping without one of them is registered too.
    bool IsValid() const override { return true; }
};

/// Hands the game's mappings over to the RedeemerManager.
class IRedeemerTranslator {
public:
    virtual ~IRedeemerTranslator() = default;
    // The pointers are shared, so registered mappings can outlive the translator.
    virtual std::vector<std::shared_ptr<IRedeemerDisplayMapping>> DisplayMappings() const = 0;
};

}  // namespace QZ::Lumox
