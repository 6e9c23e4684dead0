/*
 * Builds the markup of coloured texts. FormatResidueStr colours just the count through
 * GetFormatColorStr and adds the total after the closing mark, so 0 of 5 gives "[f53838]0[-]/5".
 */
#include "gamedata/templates/constants/GameColorValue.h"

#include "engine/base/text/Format.h"

namespace game::GameColorValue {

std::string GetFormatColorStr(std::string_view colorStr, std::string_view text) {
    return Format(Color_Str_Format, colorStr, text);
}

std::string FormatResidueStr(int32_t residue, int32_t total) {
    return GetFormatColorStr(residue < 1 ? Red_Str : Green_Str, std::to_string(residue)) + "/" + std::to_string(total);
}

}  // namespace game::GameColorValue
