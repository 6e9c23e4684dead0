/*
 * Lists the fields of BundleInfo for the macro that describes them.
 */
#include "content/bundles/BundleInfo.h"

#include "engine/base/Describe.h"

namespace VQ {

DESCRIBE_MEMBERS(BundleInfo, BundleName, Includes, Paths, Version, MD5, Parent, Size, Priority)

}  // namespace VQ
