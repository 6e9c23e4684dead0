#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace game {

// The server sends these numbers.
ENUM(ePLATFORM, iOS = 0, Android = 1)
ENUM(eENVIRONMENT, CityView = 0, MapView = 1, CampaignView = 2, CombatView = 3, InventoryView = 4, MainLandView = 5)
ENUM(eMSAA, x1 = 0, x2 = 2, x4 = 4, x8 = 8)
ENUM(eANISOTROPIC, Disable = 0, Enable = 1, ForceEnable = 2)
ENUM(ePARTICLE_QUALITY, Low = 0, Med = 1, High = 2)
ENUM(ePOSTFX_QUALITY, Off = -2, Low = -1, Medium = 0, High = 1)
ENUM(eTRAIL_QUALITY, Off = -1, Low = 0, Medium = 1, High = 2)
ENUM(eSHADOW_QUALITY, Off = 0, On = 1)
ENUM(ePOSTFX, None1 = 1, None2 = 2, Bloom = 4, Vignette = 8, Vignette2 = 16, FakeVignette = 32, Warp = 64,
     ToneMap = 128, ColorGrade = 256, RadialBlur = 512)
ENUM(eREFLECTION_QUALITY, Off = -1, Low = 0, High = 1)
ENUM(eBLEND_WEIGHTS, OneBone = 1, TwoBones = 2, FourBones = 4)
ENUM(eFLARE_QUALITY, Off = -1, Low = 0, High = 1)
ENUM(eVFX_QUALITY, OFF = 0, SD = 1, HD = 2)

/// How much rendering work the device may do in one kind of view. Enumerated fields hold whatever number the server has
/// sent: check them before they index anything.
struct EnvironmentInfo {
    eMSAA msaa = eMSAA::x4;
    eANISOTROPIC aniso = eANISOTROPIC::Enable;
    /// The largest level of detail that shaders may have.
    int32_t lod = 1300;
    uint32_t hiddenLayers = 0;
    ePARTICLE_QUALITY particleQuality = ePARTICLE_QUALITY::High;
    eREFLECTION_QUALITY reflectionQuality = eREFLECTION_QUALITY::High;
    uint32_t reflectedLayers = 1 << 11 | 1 << 13;
    eTRAIL_QUALITY trailQuality = eTRAIL_QUALITY::High;
    eSHADOW_QUALITY shadowQuality = eSHADOW_QUALITY::On;
    ePOSTFX_QUALITY postFXQuality = ePOSTFX_QUALITY::High;
    /// The post effects that may run.
    std::vector<ePOSTFX> postFX;
    eBLEND_WEIGHTS blendWeights = eBLEND_WEIGHTS::FourBones;
    bool limitFEAnimation = false;
    eFLARE_QUALITY flareQuality = eFLARE_QUALITY::Off;
    eVFX_QUALITY vfxQuality = eVFX_QUALITY::HD;
    bool slowDevice = false;

    void SetDefaults() { *this = {}; }
    void SetCombatSceneDefaults();
};

/// The server's profile of this device: one quality record for each kind of view.
class PerformanceInfo {
public:
    static constexpr int eENVIRONMENT_COUNT = 6;

    explicit PerformanceInfo(const Value& data);

    std::string ProfileName;
    /// "High", "Medium" or "Low"; it picks the configurations that levels and HUDs are loaded by.
    std::string CpuProfileName;
    std::string ProfileId;
    /// Indexed by eENVIRONMENT.
    std::array<EnvironmentInfo, eENVIRONMENT_COUNT> Environments;
    std::map<std::string, eENVIRONMENT, std::less<>> scenesToEnvironment;

    /// Null for a view that the profile doesn't list.
    const EnvironmentInfo* EnvironmentInfoForScene(std::string_view sceneName) const;
    /// CityView for a view that the profile doesn't list.
    eENVIRONMENT EnvironmentForScene(std::string_view sceneName) const;
};

}  // namespace game
