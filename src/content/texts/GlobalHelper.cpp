/*
 * Lays the downloaded texts of the current language over those already loaded. The coroutine
 * awaits the bundle's creation, and the callback looks up one asset by the language's code, hands
 * it to the Localizer and closes the bundle.
 */
#include "content/texts/GlobalHelper.h"

#include "content/bundles/AssetManager.h"
#include "content/texts/Languages.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/TextAsset.h"

namespace game {

using namespace QZ;
using namespace VQ;

static void ReadTexts(const std::string& bundleName, Bundle* bundle, bool success) {
    if (!success) return Debug::LogWarning("LoadAllLanguagesFromBundles: create bundle {0} failed", bundleName);
    const Language language = Localizer::Current();
    if (Object* found = bundle->Load(Localizer::GetLumoxLanguageCode(language), TextAsset::StaticClass())) {
        Debug::Log("LoadAllLanguagesFromBundles: {0}/{1}", language, found->GetName());
        Localizer::LoadStrings(static_cast<TextAsset*>(found));
    }
    // Reached with or without a matching asset. It has to follow LoadStrings, which still reads
    // from the asset.
    AssetManager::UnloadBundle(bundleName, true);
}

Task GlobalHelper::LoadAllLanguagesFromBundles() {
    co_await AssetManager::CreateAssetBundle("Languages", ReadTexts);
}

}  // namespace game
