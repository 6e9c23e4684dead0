#include "features/common/PhotoDataApi.h"

#include "engine/base/text/Numbers.h"

#include <algorithm>
#include <array>

namespace game {

std::string PhotoDataApi::PhotoDataDic(int32_t photoId) {
    const bool isKnown = photoId > kPhotoBase && photoId <= kPhotoBase + kAvatarCount;
    return "Maininterface_Header_" + ToText(isKnown ? photoId - kPhotoBase : 1);
}

std::string PhotoDataApi::MinerDataBgDic(int32_t grade) {
    constexpr std::array kColours{"Green", "Blue", "Violet", "Yellow", "Red"};
    return std::string("Ty_Quality_") + kColours[std::clamp<int32_t>(grade, 1, kColours.size()) - 1];
}

}  // namespace game
