/*
 * Lets a test add a picture of one colour to the packaged resources, by encoding a filled texture
 * as PNG, writing it to the cache folder and registering its folder.
 */
#pragma once

#include "core/Names.h"
#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Numbers.h"
#include "engine/device/Folders.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"

namespace game {

/// A scene whose packaged resources are the pictures that the test writes.
class IconTest : public SceneTest {
protected:
    void WriteIcon(const std::string& name, int width, int height, const Colour& colour = Colour::white) {
        Texture icon(width, height);
        icon.Fill(colour);
        // Each call gets a new folder, so a repeated name doesn't overwrite the earlier picture.
        const auto folder = GetFolders().cache / ToText(++folderCount);
        WriteFile(folder / (name + ".png"), icon.EncodePng());
        AddAssetFolder(folder);
    }

private:
    int folderCount = 0;
};

}  // namespace game
