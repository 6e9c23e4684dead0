#include "engine/ui/widgets/NamedSprites.h"

#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/layout/Kit.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/StandInPicture.h"

#include <algorithm>
#include <cctype>
#include <map>

namespace engine {

namespace {

constexpr std::string_view kGlyphPrefix = "glyph:";

/// "Frame_ItemBlue2" gives "_frame_item_blue_2_", in which a pattern finds whole words only.
std::string ToWords(std::string_view name) {
    std::string words = "_";
    // The letters are unsigned because the functions of cctype don't allow negative values.
    unsigned char last = '_';
    for (const unsigned char letter : name) {
        // A run of capitals stays one word: "HPBar" gives "_hpbar_".
        const bool isNewWord = !std::isalnum(letter) || (std::isupper(letter) && std::islower(last)) ||
                               bool(std::isdigit(letter)) != bool(std::isdigit(last));
        if (isNewWord && words.back() != '_') words += '_';
        if (std::isalnum(letter)) words += char(std::tolower(letter));
        last = letter;
    }
    return words.back() == '_' ? words : words + '_';
}

/// The same on every machine, which std::hash isn't.
uint32_t HashName(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const unsigned char letter : name) hash = (hash ^ letter) * 16777619u;
    // A remainder by a small number may depend on the lowest bits alone, so higher ones are mixed
    // into them.
    return hash ^ (hash >> 15);
}

/// Each setting comes from the first rule that matches and has it. Of a list, the name picks one.
Table FindSettings(const std::string& name) {
    const Kit& kit = Kit::Get();
    const std::string words = ToWords(name);
    // A pattern without letters or digits becomes "_", which is found in the words of any name.
    const auto matches = [&](const std::string& pattern) { return words.find(ToWords(pattern)) != words.npos; };
    Table settings;
    for (const LayoutLine& rule : kit.GetSpriteRules()) {
        if (std::ranges::none_of(rule.names, matches)) continue;
        for (const std::string& word : rule.words) {
            // A word without "=" serves as both key and value: find returns npos, and npos + 1
            // wraps round to 0.
            const std::string key = word.substr(0, word.find('='));
            // Earlier rules win, so special ones must stand before general ones.
            if (settings.Contains(key)) continue;
            const Value value = kit.Evaluate(word.substr(word.find('=') + 1), rule);
            const auto* choices = value.As<List>();
            settings.Set(key,
                         choices && !choices->Empty() ? (*choices)[HashName(key + name) % choices->Size()] : value);
        }
    }
    return settings;
}

StandInLook FindLook(const std::string& name, bool isSurface) {
    // The rest of such a name is the glyph itself, and neither the rules nor isSurface matter.
    if (name.starts_with(kGlyphPrefix))
        return {.shape = StandInShape::Glyph, .glyph = name.substr(kGlyphPrefix.size())};
    const Table settings = FindSettings(name);
    StandInLook look{.shape = ParseEnum<StandInShape>(settings["shape"].ToText()).value_or(StandInShape::Tile),
                     .colour = Colour::FromHex(settings["colour"].ToText()).value_or(Colour::white),
                     .edge = Colour::FromHex(settings["edge"].ToText()),
                     .radius = std::clamp(int(settings["radius"].ToNumber(16)), 0, 60),
                     .glyph = settings["glyph"].ToText()};
    if (isSurface && !look.IsSurface()) look.shape = StandInShape::Panel;
    return look;
}

NamedSprite Make(const std::string& name, bool isSurface) {
    // The look is needed even if a texture is found, since the border comes from it.
    const StandInLook look = FindLook(name, isSurface);
    Texture* texture = LoadAsset<Texture>("Sprites/" + name);
    if (!texture) texture = &DrawStandIn(name, look);
    const int border = look.GetBorder();
    return {texture, {name, 0, 0, texture->GetWidth(), texture->GetHeight(), {border, border, border, border}}};
}

}  // namespace

const NamedSprite* FindNamedSprite(const std::string& name, bool isSurface) {
    // There is one map for surfaces and one for the rest, because the same name may look different
    // in each.
    static Global<std::array<std::map<std::string, NamedSprite>, 2>> known;
    if (name.empty() || Kit::Get().GetSpriteRules().empty()) return nullptr;
    // A map leaves its entries in place when others are added, so pointers handed out earlier stay
    // valid. A new entry has no texture yet, which is the sign to make it.
    NamedSprite& sprite = (*known)[isSurface][name];
    if (!sprite.texture) sprite = Make(name, isSurface);
    return &sprite;
}

Texture* FindSpriteTexture(const std::string& name) {
    const NamedSprite* sprite = FindNamedSprite(name);
    return sprite ? sprite->texture.Get() : nullptr;
}

}  // namespace engine
