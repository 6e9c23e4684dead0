/*
 * Maps a handbook id to its sprites, colours and material, and builds its name texts. Of returns a
 * copy of a table row, whose ShowName then colours a label and its shadow. The texts do not come
 * from the table but from localisation keys that contain the id.
 */
#include "features/partners/screens/handbook/HandbookLook.h"

#include "content/texts/Localizer.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/constants/GameColorValue.h"

namespace game {

using namespace QZ;

using GameColorValue::Read;

// The row order is the id order: the row at index 0 belongs to id 1, the last to id 11. A row
// inserted in the middle would shift all later ids.
static constexpr HandbookLook kLooks[] = {
    {"Ty_Attribute_Feng", "Ty_Pokedex_Chart_Di_Feng", Read("228b53"), Read("a4ffaf"), Read("004900"), "1203"},
    {"Ty_Attribute_Shui", "Ty_Pokedex_Chart_Di_Shui", Read("1639ad"), Read("a6dbff"), Read("001749"), "1204"},
    {"Ty_Attribute_Huo", "Ty_Pokedex_Chart_Di_Huo", Read("da4e34"), Read("ffcca6"), Read("490300"), "1205"},
    // The three professions have no tab, so only their material is set.
    {.material = "4"},
    {.material = "5"},
    {.material = "6"},
    {"Ty_Pokedex_Icon_Yuzu", "Ty_Pokedex_Chart_Di_Feng", Read("228b53"), Read("a4ffaf"), Read("004900"), "1206"},
    {"Ty_Pokedex_Icon_Quanzu", "Ty_Pokedex_Chart_Di_Huo", Read("da4e34"), Read("ffcca6"), Read("492800"), "1207"},
    {"Ty_Pokedex_Icon_Maozu", "Ty_Pokedex_Chart_Di_Zise", Read("663b95"), Read("ffa4fc"), Read("390049"), "1208"},
    {"Ty_Pokedex_Icon_Manzu", "Ty_Pokedex_Chart_Di_Hongse", Read("a12d2e"), Read("ffa4a4"), Read("490300"), "1209"},
    {"Ty_Pokedex_Icon_Yurenzu", "Ty_Pokedex_Chart_Di_Shui", Read("1639ad"), Read("a6dbff"), Read("001749"), "1209"},
};

HandbookLook HandbookLook::Of(int32_t handbookId) {
    // Id 7 reads index 6; ids 0 and 12 fall outside the table and get the default look.
    return handbookId >= 1 && handbookId <= std::ssize(kLooks) ? kLooks[handbookId - 1] : HandbookLook();
}

std::string HandbookLook::GetKindName(int32_t handbookId) {
    // The id is not checked here; id 7 asks for ID_HANDBOOK_KIND_7.
    return Localizer::GetString(Format("ID_HANDBOOK_KIND_{0}", handbookId));
}

std::string HandbookLook::GetTitle(int32_t handbookId) {
    return Localizer::Format("ID_HANDBOOK_NAME", GetKindName(handbookId));
}

void HandbookLook::ShowName(Label& label, Label& shadow, const std::string& text, const Colour& lowerColour) const {
    label.SetText(text);
    label.SetGradient(true);
    label.SetGradientColours(Colour::white, lowerColour);
    // The border and shadow colours come from this look; only the lower gradient colour is the
    // caller's choice.
    label.SetEffectColour(nameBorder);
    shadow.SetText(text);
    shadow.SetColour(nameShadow);
}

}  // namespace game
