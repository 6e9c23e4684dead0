/*
 * Keeps the GuideLinks object that callers of GetGuideLinks share.
 */
#include "features/guide/GuideLinks.h"

#include "engine/base/Global.h"

namespace game {

GuideLinks& GetGuideLinks() {
    static Global<GuideLinks> links;
    return *links;
}

}  // namespace game
