#pragma once

#include "service/LumoxAPI.h"

namespace game {

/// The avatars of the players, and the frames of miner portraits.
class PhotoDataApi : public QZ::Lumox::LumoxAPI {
public:
    /// Avatar n has the photo id kPhotoBase + n.
    static constexpr int32_t kPhotoBase = 86600;
    static constexpr int32_t kAvatarCount = 12;

    /// The sprite name for a photo id; the first avatar if the id is unknown.
    static std::string PhotoDataDic(int32_t photoId);
    /// The sprite name of the frame for a title or quality. Values outside 1 to 5 are clamped.
    static std::string MinerDataBgDic(int32_t grade);
    /// The name of the frame's colour, in that colour.
    static std::string MinerTitleDic(int32_t grade);

    void ChangeHeadIcon(int32_t pid, const DataHandler& done) { Post("/miner/setUserPhoto", {{"PhotoId", pid}}, done); }
};

}  // namespace game
