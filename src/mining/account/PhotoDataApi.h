#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The avatars of the mine's players, and the frames of miners.
class PhotoDataApi : public MiningAPI {
public:
    /// The avatar n has the photo id kPhotoBase + n.
    static constexpr int32_t kPhotoBase = 86600;
    static constexpr int32_t kAvatarCount = 12;

    /// The sprite of a photo id; the first avatar for an unknown one.
    static std::string PhotoDataDic(int32_t photoId);
    /// The frame of a title or quality from 1 to 5; the nearest one for any other.
    static std::string MinerDataBgDic(int32_t grade);

    void ChangeHeadIcon(int32_t pid, const DataHandler& done) { Post("/miner/setUserPhoto", {{"PhotoId", pid}}, done); }
};

}  // namespace game
