/*
 * Maps photo ids and grades to sprite names and titles, replacing values out of range instead of
 * failing.
 */
#include "features/common/PhotoDataApi.h"

#include "content/texts/Localizer.h"
#include "engine/base/text/Numbers.h"

#include <algorithm>
#include <array>

namespace game {

std::string PhotoDataApi::PhotoDataDic(int32_t photoId) {
    // Known ids run from 86601 to 86612: 86603 gives "Maininterface_Header_3", while 86600 and
    // 86613 give "Maininterface_Header_1".
    const bool isKnown = photoId > kPhotoBase && photoId <= kPhotoBase + kAvatarCount;
    return "Maininterface_Header_" + ToText(isKnown ? photoId - kPhotoBase : 1);
}

static int32_t ClampGrade(int32_t grade) {
    return std::clamp(grade, 1, 5);
}

std::string PhotoDataApi::MinerDataBgDic(int32_t grade) {
    constexpr std::array kColours{"Green", "Blue", "Violet", "Yellow", "Red"};
    // Grades start at 1 and the array at 0, so grade 7 is clamped to 5 and gives "Ty_Quality_Red".
    return std::string("Ty_Quality_") + kColours[ClampGrade(grade) - 1];
}

std::string PhotoDataApi::MinerTitleDic(int32_t grade) {
    return QZ::Localizer::GetString("ID_Miners_Grade_" + ToText(ClampGrade(grade)));
}

}  // namespace game
