/*
 * Turns the server's device profile into typed quality records and looks them up by scene name.
 * The constructor reads one record for each eENVIRONMENT value, then a map from scene names to
 * those values. Several scenes can therefore share a record, and a lookup goes from name to number
 * to record.
 */
#include "shell/performance/PerformanceInfo.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace game {

using namespace QZ;

// Leaves hiddenLayers, reflectedLayers, postFX, limitFEAnimation and slowDevice as they were, so
// call SetDefaults first if the record may have been changed.
void EnvironmentInfo::SetCombatSceneDefaults() {
    msaa = eMSAA::x4;
    aniso = eANISOTROPIC::Enable;
    lod = 500;
    trailQuality = eTRAIL_QUALITY::High;
    shadowQuality = eSHADOW_QUALITY::Off;
    postFXQuality = ePOSTFX_QUALITY::Low;
    flareQuality = eFLARE_QUALITY::High;
    vfxQuality = eVFX_QUALITY::HD;
    particleQuality = ePARTICLE_QUALITY::High;
    reflectionQuality = eREFLECTION_QUALITY::High;
    blendWeights = eBLEND_WEIGHTS::FourBones;
}

static EnvironmentInfo ReadEnvironment(const Value& data) {
    EnvironmentInfo info;
    // The field's present value is the fallback, so a missing key keeps the default from the
    // header. The cast checks no range: an unlisted number ends up in the enum as it is.
    const auto read = [&]<class T>(std::string_view key, T& field) {
        field = T(Dot::Integer(key, data, int32_t(field)));
    };
    read("aa", info.msaa);
    read("aniso", info.aniso);
    read("l", info.lod);
    read("hl", info.hiddenLayers);
    read("pq", info.particleQuality);
    read("rlq", info.reflectionQuality);
    read("rl", info.reflectedLayers);
    read("tr", info.trailQuality);
    read("sh", info.shadowQuality);
    read("pfxq", info.postFXQuality);
    read("bw", info.blendWeights);
    read("lfq", info.flareQuality);
    read("vfx", info.vfxQuality);
    for (const Value& item : Dot::Array("pfx", data)) {
        // 0 is the fallback for an entry that can't be read, and stands for no effect, so it is
        // dropped.
        if (const int32_t flag = Dot::Integer("", item, 0)) info.postFX.push_back(ePOSTFX(flag));
    }
    info.limitFEAnimation = Dot::Bool("fe", data, false);
    info.slowDevice = Dot::Bool("slow", data, false);
    return info;
}

PerformanceInfo::PerformanceInfo(const Value& data) {
    const Value profile = Dot::Object("profile", data);
    ProfileName = Dot::String("name", profile, "no name");
    ProfileId = Dot::String("_id", profile, "no id");
    CpuProfileName = Dot::String("cpu", profile, "no cpu");
    for (int i = 0; i < eENVIRONMENT_COUNT; ++i)
        Environments[i] = ReadEnvironment(Dot::Object(ToText(eENVIRONMENT(i)), profile));
    for (const Value& scene : Dot::Array("scenes", data)) {
        if (!scene.As<Table>()) continue;
        const std::string name = Dot::String("name", scene, "");
        // The fallback of -1 lies outside the valid range of 0 to 5, so an entry without a number
        // is skipped below like one with a wrong number. This check keeps the array index in
        // EnvironmentInfoForScene within bounds.
        const int32_t environment = Dot::Integer("env", scene, -1);
        if (name.empty() || environment < 0 || environment >= eENVIRONMENT_COUNT) continue;
        // If a name occurs twice, the later entry wins.
        scenesToEnvironment[name] = eENVIRONMENT(environment);
    }
}

// The pointer leads into this object's own array, so it must not outlive the object.
const EnvironmentInfo* PerformanceInfo::EnvironmentInfoForScene(std::string_view sceneName) const {
    const auto found = scenesToEnvironment.find(sceneName);
    return found == scenesToEnvironment.end() ? nullptr : &Environments[size_t(found->second)];
}

eENVIRONMENT PerformanceInfo::EnvironmentForScene(std::string_view sceneName) const {
    const auto found = scenesToEnvironment.find(sceneName);
    if (found != scenesToEnvironment.end()) return found->second;
    Debug::Log("PeformanceInfo:EnvironmentForScene scene not found: {0}", sceneName);
    return eENVIRONMENT::CityView;
}

}  // namespace game
