/*
 * Runs the image passes of an outline around one target: blur, cut and add. RefreshTargetObject
 * prepares them by making both materials and listing the renderers of the target; until then, and
 * after Clear, OnImage just copies the image.
 */
#include "render/post/OutlinePostEffectCmdBuffer.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Mesh.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(OutlinePostEffectCmdBuffer, shader, outlineShader, samplerScale, downSample, iteration, outLineColor,
                 outLineStrength, targetObject)

constexpr int kBlurPass = 0;
constexpr int kCutPass = 1;
constexpr int kAddPass = 2;

void OutlinePostEffectCmdBuffer::RefreshTargetObject(SceneObject* target) {
    targetObject = target;
    if (!target || shader.empty() || outlineShader.empty()) return Clear();
    // Materials outlive a change of target; only the list of commands is built anew.
    if (!outlineMaterial) outlineMaterial = &MakeMaterial(outlineShader);
    if (!_Material) _Material = &MakeMaterial(shader);
    commandBuffer.clear();
    for (Renderer* renderer : target->GetAllBelow<Renderer>()) {
        // A skinned mesh with three submeshes gets three commands; any other renderer, or a
        // skinned one without a mesh, gets one for part 0.
        const bool isSkinned = dynamic_cast<SkinnedMeshRenderer*>(renderer) && renderer->mesh;
        const int parts = isSkinned ? int(renderer->mesh->subMeshes.size()) : 1;
        for (int part = 0; part < parts; ++part) commandBuffer.push_back({renderer, part});
    }
}

void OutlinePostEffectCmdBuffer::Clear() {
    // Emptying the member makes the next RefreshTargetObject create a new material instead of
    // using a destroyed one.
    Destroy(std::exchange(outlineMaterial, nullptr).Get());
    Destroy(std::exchange(_Material, nullptr).Get());
    commandBuffer.clear();
}

RenderTexture& OutlinePostEffectCmdBuffer::BorrowDownsampled(const Texture& image) const {
    // Each step halves both sides: 1920 x 1080 with 2 gives 480 x 270. The limits keep the shift
    // valid for negative or huge settings.
    const int shift = std::clamp(downSample, 0, 16);
    return RenderTexture::Borrow(std::max(image.GetWidth() >> shift, 1), std::max(image.GetHeight() >> shift, 1));
}

void OutlinePostEffectCmdBuffer::OnImage(RenderTexture& source, RenderTexture& destination) {
    if (!_Material || !outlineMaterial) return destination.Draw(source);
    RenderTexture& silhouette = BorrowDownsampled(source);
    RenderTexture& scratch = BorrowDownsampled(source);
    RenderTexture& blurred = BorrowDownsampled(source);
    outlineMaterial->Set("_OutlineCol", outLineColor);
    // The engine has no shader to draw the commands with.
    silhouette.Fill(Colour::black);

    Material& material = *_Material;
    // Runs iteration + 1 times, so that blurred is filled even at 0. Only the first round reads
    // the silhouette, which stays unblurred for the cut.
    for (int i = 0; i <= std::max(iteration, 0); ++i) {
        material.Set("_offsets", Vec4(0, samplerScale, 0, 0));
        ImagePass{i == 0 ? silhouette : blurred, scratch, material, kBlurPass}.Run();
        material.Set("_offsets", Vec4(samplerScale, 0, 0, 0));
        ImagePass{scratch, blurred, material, kBlurPass}.Run();
    }
    material.Set("_BlurTex", &blurred);
    // The blur is done with scratch, so it can take the result of the cut.
    ImagePass{silhouette, scratch, material, kCutPass}.Run();
    // Only after the cut has run, which still needs the blurred picture under this name; the last
    // pass gets the cut one.
    material.Set("_BlurTex", &scratch);
    material.Set("_OutlineStrength", outLineStrength);
    ImagePass{source, destination, material, kAddPass}.Run();
    for (RenderTexture* texture : {&silhouette, &scratch, &blurred}) texture->GiveBack();
}

}  // namespace game
