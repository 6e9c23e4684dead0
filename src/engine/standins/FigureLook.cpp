/*
 * Turns a figure's name into its look without chance, so that the differently named parts of one
 * person match. The constructor strips the name down to the person, makes a seed from that and
 * lets the seed pick from short lists, while words and letter codes in the name decide the kind.
 * Monsters then go through a second pass that replaces the skin, darkens the cloth and widens the
 * build.
 */
#include "engine/standins/FigureLook.h"

#include "engine/assets/AssetRule.h"
#include "engine/base/text/Text.h"
#include "engine/standins/Palette.h"

#include <cctype>

namespace engine {

namespace {

/// The name without the words in which the assets of one person differ.
std::string PersonOf(std::string_view name) {
    std::string person;
    for (const std::string& word : Split(Replace(ToLower(NameInPath(name)), "-", "_"), '_')) {
        // Only "v1" is filler: "P001_Model_V1_Armor" becomes "p001", but "P001_Model_V2_Armor"
        // becomes "p001v2" and so gets a look of its own.
        const bool isFiller = word == "variant" || word == "model" || word == "moveset" || word == "v1" || word == "i";
        const bool isPart = FindFigurePart(word) && !std::isdigit(uint8_t(word.back()));
        if (!isFiller && !isPart) person += word;
    }
    return person;
}

bool HasCode(const std::string& person, char letter) {
    return person.size() > 1 && person[0] == letter && std::isdigit(uint8_t(person[1]));
}

template <class T>
T Pick(uint32_t seed, std::initializer_list<T> choices) {
    return choices.begin()[seed % choices.size()];
}

}  // namespace

FigureLook::FigureLook(std::string_view name) {
    const std::string person = PersonOf(name);
    const uint32_t seed = SeedOf(person);
    const bool isBoss = Mentions(person, {"boss"}) || HasCode(person, 'b');
    // Miner is tested first, so it wins over a boss or monster word in the same name.
    if (Mentions(person, {"miner"})) kind = Kind::Miner;
    else if (isBoss || Mentions(person, {"monster", "enemy"}) || HasCode(person, 'm') || HasCode(person, 'e'))
        kind = Kind::Monster;

    // The lists have lengths without a common divisor, so that whole looks repeat late.
    trade = Pick(seed, {Trade::Ranger, Trade::Raider, Trade::Noble, Trade::Knight, Trade::Wizard});
    cloth = BrightColour(seed);
    skin = Rgb(Pick(seed, {0xffd9b8, 0xf3c197, 0xd29a6e}));
    hair = Rgb(Pick(seed, {0x6b4226, 0xf2cd5c, 0x39323f, 0xc9562c, 0xe9e6ee, 0x8d5a33, 0x3f5f9e}));
    build = Pick(seed, {Vec3(1), Vec3(0.95f, 1.04f, 0.95f), Vec3(1.1f, 1, 1.1f), Vec3(0.96f)});
    if (kind != Kind::Monster) return;
    skin = Rgb(Pick(seed, {0x7fbf4d, 0xd9604c, 0x9a7fd1, 0x6fb3c9, 0xb5a04a, 0x8d99a6, 0x4fa88a}));
    cloth = Lerp(cloth, Rgb(0x3a2d2a), 0.65f);
    build *= Vec3(1.12f, 0.92f, 1.12f) * (isBoss ? 1.5f : 1);
}

}  // namespace engine
