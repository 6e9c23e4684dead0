/*
 * Draws meshes with OpenGL ES 3 on the window or on textures, and reads textures back. A caller
 * first chooses a target with DrawOnWindow() or DrawOn(), then clears, clips and draws. Each
 * drawing takes a shader program made for its features and the driver's copy of its texture.
 * Bringing that copy up to date can draw other shots first, so `target` mirrors the bound
 * framebuffer and is restored afterwards. Programs and copies are kept between calls, and copies
 * go once their texture no longer lives.
 */
#include "engine/draw/Gpu.h"

#include "engine/base/Global.h"

#define EGL_NO_X11
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL_video.h>
#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

/// What fits into the 256 uniform vectors that every driver has. Further bones follow the last one.
constexpr size_t kMostBones = 56;

// Bits that together name one shader program: lit and textured is 2 | 4 = 6.
enum Feature { kSkinned = 1, kLit = 2, kTextured = 4, kGrey = 8, kOpaque = 16 };
// The order must match the `layout(location = ...)` numbers in the vertex shader.
enum Attribute { kPlace, kNormal, kUv, kColour, kBones, kWeights };

// A skinned vertex blends up to four bone matrices. If its second weight is 0, the third and
// fourth are ignored too, so larger weights must come first. On lit surfaces uv.x also picks a
// tint: exactly 2.0 takes tints[1], while 0.0 matches none and leaves the colour as it is, because
// the tint's alpha is then 0. Light fades out where `facing` falls to about -0.37, since -0.37 *
// 0.38 + 0.14 is near 0.
constexpr const char* kVertexShader = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 vertexColour;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 weights;
uniform mat4 worldToClip;
uniform mat4 places[SKINNED ? MOST_BONES : 1];
uniform vec4 colour, tints[4], ambient, light;
uniform vec3 towardsLight;
out vec4 shade;
out vec2 texturePlace;

void main() {
    mat4 toWorld = places[0];
    if (SKINNED) {
        ivec4 bone = clamp(ivec4(bones), 0, places.length() - 1);
        toWorld = places[bone.x] * weights.x;
        if (weights.y > 0.0)
            toWorld += places[bone.y] * weights.y + places[bone.z] * weights.z + places[bone.w] * weights.w;
    }
    gl_Position = worldToClip * (toWorld * vec4(place, 1.0));
    texturePlace = uv;
    shade = vertexColour * colour;
    if (LIT) {
        vec4 tint = mat4(tints[0], tints[1], tints[2], tints[3]) * vec4(equal(vec4(uv.x), vec4(1.0, 2.0, 3.0, 4.0)));
        shade.rgb = mix(shade.rgb, tint.rgb * colour.rgb, tint.a);
        if (GREY) shade.rgb = vec3(dot(shade.rgb, vec3(0.299, 0.587, 0.114)));
        // The light reaches a little around a shape, which keeps its dark side readable.
        float facing = dot(normalize(mat3(toWorld) * normal), towardsLight);
        shade.rgb *= ambient.rgb * 1.15 + light.rgb * max(facing * 0.38 + 0.14, 0.0);
    }
})";

// The grey factors add up to 1, so white stays white. Here they apply to the texture alone: an
// unlit grey surface keeps the hue of its own colour. Opaque surfaces write an alpha of 1,
// otherwise a texture's alpha would end up in the target.
constexpr const char* kFragmentShader = R"(
precision highp float;
uniform sampler2D picture;
in vec4 shade;
in vec2 texturePlace;
out vec4 result;

void main() {
    vec4 texel = TEXTURED ? texture(picture, texturePlace) : vec4(1.0);
    if (GREY) texel.rgb = vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114)));
    result = texel * shade;
    if (OPAQUE) result.a = 1.0;
})";

// Both stay at their "none" values if no context could be made, which the constructor of Gpu
// checks.
struct HeadlessContext {
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
};

/// Made once and kept for the process, outside of all resets: ending a display unloads the driver, and all that it has
/// allocated then counts as leaked.
const HeadlessContext& GetHeadlessContext() {
    static const HeadlessContext headless = []() -> HeadlessContext {
        EGLDisplay display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (!eglInitialize(display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API)) return {};
        const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
        // The context has neither a configuration nor a surface, so it can only draw into
        // framebuffers of its own. On failure this gives EGL_NO_CONTEXT as well.
        return {display, eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, version)};
    }();
    return headless;
}

// Makes the head of a shader's source. It must come before the shader's text, since `#version` has
// to be on the first line. The features become constants, so one text serves all combinations: for
// 6, LIT and TEXTURED are true and the rest false.
std::string Definitions(int features) {
    std::string text = "#version 300 es\n#define MOST_BONES " + std::to_string(kMostBones) + "\n";
    const std::pair<Feature, std::string> names[] = {
        {kSkinned, "SKINNED"}, {kLit, "LIT"}, {kTextured, "TEXTURED"}, {kGrey, "GREY"}, {kOpaque, "OPAQUE"}};
    for (const auto& [feature, name] : names) text += "#define " + name + (features & feature ? " true\n" : " false\n");
    return text;
}

void AttachShader(GLuint program, GLenum stage, const std::string& source) {
    const GLuint shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    // The shader is only marked for deletion while it is attached, so its status can still be read
    // below, and it goes away together with the program.
    glDeleteShader(shader);
    GLint isCompiled = false;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled) return;
    char log[1000] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    throw std::runtime_error(std::string("The graphics driver refuses the shader: ") + log);
}

/// An array that is too short for the mesh counts as missing.
template <class T>
void SetAttribute(Attribute attribute, const std::vector<T>& values, size_t count, const Vec4& otherwise) {
    if (values.size() >= count) {
        glEnableVertexAttribArray(attribute);
        // With no buffer bound, the last argument is an address in the program's memory. The array
        // must stay unchanged until the draw call has been made.
        glVertexAttribPointer(attribute, sizeof(T) / sizeof(float), GL_FLOAT, false, 0, values.data());
    } else {
        glDisableVertexAttribArray(attribute);
        // With its array off, the attribute has this one value for all vertices, such as white for
        // a missing colour.
        glVertexAttrib4fv(attribute, &otherwise.x);
    }
}

/// The driver reads the arrays where they are. Meshes are edited freely, so a copy of them could be out of date.
void SetAttributes(const MeshArrays& mesh, bool isSkinned) {
    const size_t count = mesh.vertices.size();
    SetAttribute(kPlace, mesh.vertices, count, Vec4(0));
    SetAttribute(kNormal, mesh.normals, count, Vec4(worldUp, 0));
    SetAttribute(kUv, mesh.uvs, count, Vec4(0));
    SetAttribute(kColour, mesh.colours, count, Vec4(1));
    // These are switched off for a rigid mesh, or the driver would go on reading the bone arrays
    // of the mesh drawn before.
    for (const Attribute attribute : {kBones, kWeights}) {
        if (isSkinned) glEnableVertexAttribArray(attribute);
        else glDisableVertexAttribArray(attribute);
    }
    if (!isSkinned) return;
    // IsDrawable() has made sure that there is at least one entry. Bones and weights lie side by
    // side in each, so the size of an entry is the step from one vertex to the next.
    const MeshArrays::BoneWeights& first = mesh.boneWeights[0];
    glVertexAttribPointer(kBones, 4, GL_INT, false, sizeof first, first.bones.data());
    glVertexAttribPointer(kWeights, 4, GL_FLOAT, false, sizeof first, first.weights.data());
}

/// False if the driver would read beyond an array.
bool IsDrawable(const MeshArrays& mesh, const Drawing& drawing) {
    if (drawing.subMesh >= mesh.subMeshes.size() || mesh.subMeshes[drawing.subMesh].empty()) return false;
    if (drawing.isSkinned && mesh.boneWeights.size() < mesh.vertices.size()) return false;
    unsigned highest = 0;
    // As unsigned, a negative corner becomes huge (-1 is 4294967295), so one comparison covers
    // both ends of the range.
    for (const int corner : mesh.subMeshes[drawing.subMesh]) highest = std::max(highest, unsigned(corner));
    return highest < mesh.vertices.size();
}

void Switch(GLenum capability, bool isOn) {
    if (isOn) glEnable(capability);
    else glDisable(capability);
}

void SetBlending(const Drawing& drawing, bool usesDepth) {
    const Blending blending = drawing.surface.blending;
    Switch(GL_BLEND, blending != Blending::Opaque);
    // Additive surfaces keep what is behind them in full and add to it.
    const GLenum behind = blending == Blending::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA;
    // Alpha is blended apart from the colour, so that it adds up to the coverage: one half over
    // one half gives 0.5 + 0.5 * 0.5 = 0.75.
    glBlendFuncSeparate(GL_SRC_ALPHA, behind, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Switch(GL_DEPTH_TEST, usesDepth);
    glDepthFunc(GL_LEQUAL);
    // See-through surfaces are tested against the depth but don't write it, so they don't hide
    // what is drawn after them.
    glDepthMask(blending == Blending::Opaque);
    // Unlit see-through surfaces show both sides.
    Switch(GL_CULL_FACE, blending == Blending::Opaque || drawing.surface.isLit);
    // Cameras mirror z, so the front of a triangle goes round clockwise.
    glFrontFace(drawing.showsBacks ? GL_CCW : GL_CW);
}

// OpenGL keeps these settings with the bound texture, so the caller must bind it first.
void SetSampling(const Texture& texture) {
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, texture.isSmooth ? GL_LINEAR : GL_NEAREST);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, axis, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

Global<Gpu> instance;

}  // namespace

Gpu& Gpu::Get() {
    return *instance;
}

void Gpu::Release() {
    instance.Reset();
}

std::string Gpu::DescribeMissingDriver(std::string_view reason) {
    return "Nothing can be drawn without OpenGL ES 3 (" + std::string(reason) +
           "): install the packages libegl-mesa0, libgles2 and libgl1-mesa-dri";
}

// A current SDL context means that a window exists, and its context is used. Otherwise the
// headless one becomes current.
Gpu::Gpu() : isHeadless(!SDL_GL_GetCurrentContext()) {
    if (!isHeadless) return;
    const auto& [display, context] = GetHeadlessContext();
    if (context == EGL_NO_CONTEXT || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
        throw std::runtime_error(DescribeMissingDriver("EGL has no surfaceless context"));
}

// The context is let go last, because the deletions need it. No program may be in use by then, as
// OpenGL puts off deleting one that is.
Gpu::~Gpu() {
    for (auto& [source, copy] : copies) Delete(copy);
    glUseProgram(0);
    for (auto& [features, program] : programs) glDeleteProgram(program.name);
    if (isHeadless) eglMakeCurrent(GetHeadlessContext().display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
}

void Gpu::DrawOnWindow(int width, int height) {
    // This may reset `target`, so it comes before the new one is bound.
    DeleteOrphans();
    Bind({0, width, height});
}

void Gpu::DrawOn(const Texture& texture) {
    DeleteOrphans();
    // CopyOf() also draws the texture's pending shots, so new drawings land on top of them.
    Bind(TargetOf(CopyOf(texture)));
}

// Makes a target current together with its clip. This also serves to return to a former target
// after drawing on another one.
void Gpu::Bind(const Target& next) {
    target = next;
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(0, 0, target.width, target.height);
    SetClip(target.clip);
}

// The clip limits this too, as the scissor test applies to clearing.
void Gpu::Clear(const Colour& colour) {
    glClearColor(colour.r, colour.g, colour.b, colour.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Gpu::ClearDepth() {
    // Clearing obeys the depth mask, which a see-through drawing before this may have switched
    // off.
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
}

void Gpu::SetClip(const std::optional<Rect>& pixels) {
    target.clip = pixels;
    Switch(GL_SCISSOR_TEST, pixels.has_value());
    if (!pixels) return;
    const Vec2 size(target.width, target.height);
    // The area is rounded outwards and kept within the target. On a target 100 wide, 10.4 to 20.2
    // becomes 10 to 21, a width of 11. `high` is never below `low`, because glScissor refuses
    // negative sizes.
    const Vec2 low = glm::clamp(glm::floor(pixels->Min()), Vec2(0), size);
    const Vec2 high = glm::clamp(glm::ceil(pixels->Max()), low, size);
    glScissor(int(low.x), int(low.y), int(high.x - low.x), int(high.y - low.y));
}

void Gpu::Draw(const Shot& shot) {
    if (shot.drawings.empty()) return;
    // Each shot starts with fresh depth, so it covers earlier shots whatever their distances.
    ClearDepth();
    for (const Drawing& drawing : shot.drawings) Draw(drawing, shot.worldToClip);
}

void Gpu::Draw(const Drawing& drawing, const Mat4& worldToClip, bool usesDepth) {
    const MeshArrays* mesh = drawing.GetArrays();
    const Texture* texture = drawing.surface.texture.Get();
    // A surface that never had a texture is drawn in its plain colour. One whose texture has gone
    // isn't drawn at all.
    const bool hasLostTexture = !texture && drawing.surface.texture.GetLife().WasGiven();
    if (!mesh || hasLostTexture || !IsDrawable(*mesh, drawing)) return;
    if (texture) {
        // This comes first, since bringing the copy up to date may draw, too.
        const Copy& copy = CopyOf(*texture);
        // OpenGL leaves it undefined to read a texture while drawing on it, so such a drawing is
        // skipped. A copy without a driver texture belongs to an empty picture.
        const bool isTarget = copy.framebuffer != 0 && copy.framebuffer == target.framebuffer;
        if (isTarget || copy.texture == 0) return;
        // The shader's `picture` is never set, so it reads texture unit 0, the initial value of a
        // uniform.
        glBindTexture(GL_TEXTURE_2D, copy.texture);
        SetSampling(*texture);
    }
    UseProgram(drawing, worldToClip, texture != nullptr);
    SetBlending(drawing, usesDepth);
    SetAttributes(*mesh, drawing.isSkinned);
    const std::vector<int>& corners = mesh->subMeshes[drawing.subMesh];
    // IsDrawable() has checked that no corner lies outside the promised range, which the driver
    // may rely on. The corners are read straight from the mesh.
    glDrawRangeElements(GL_TRIANGLES, 0, mesh->vertices.size() - 1, corners.size(), GL_UNSIGNED_INT, corners.data());
}

void Gpu::UseProgram(const Drawing& drawing, const Mat4& worldToClip, bool hasTexture) {
    const Surface& surface = drawing.surface;
    // A flag times its bit gives the bit or 0: lit, textured and opaque make 2 | 4 | 16 = 22.
    const Program& program = GetProgram(kSkinned * drawing.isSkinned | kLit * surface.isLit | kTextured * hasTexture |
                                        kGrey * surface.isGrey | kOpaque * (surface.blending == Blending::Opaque));
    glUseProgram(program.name);
    glUniformMatrix4fv(program.worldToClip, 1, false, &worldToClip[0].x);
    // `places` must hold at least one matrix. Those beyond kMostBones are left out, and the shader
    // clamps a higher bone to the last place of its array.
    glUniformMatrix4fv(program.places, std::min(drawing.places.size(), kMostBones), false, &drawing.places[0][0].x);
    glUniform4fv(program.colour, 1, &surface.colour.r);
    if (!surface.isLit) return;
    glUniform4fv(program.tints, surface.tints.size(), &surface.tints[0].r);
    glUniform4fv(program.ambient, 1, &surface.ambient.r);
    glUniform4fv(program.light, 1, &surface.light.r);
    glUniform3fv(program.towardsLight, 1, &surface.towardsLight.x);
}

// Compiles a program when its features are first needed and keeps it. It is stored only after
// linking, so a failure throws and leaves no entry behind.
const Gpu::Program& Gpu::GetProgram(int features) {
    if (const auto known = programs.find(features); known != programs.end()) return known->second;
    const GLuint name = glCreateProgram();
    AttachShader(name, GL_VERTEX_SHADER, Definitions(features) + kVertexShader);
    AttachShader(name, GL_FRAGMENT_SHADER, Definitions(features) + kFragmentShader);
    glLinkProgram(name);
    GLint isLinked = false;
    glGetProgramiv(name, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw std::runtime_error("The graphics driver can't link the shader");
    // A uniform that the program doesn't use, such as the tints of an unlit one, gets -1, and
    // OpenGL ignores values set there.
    const auto find = [&](const char* uniform) { return glGetUniformLocation(name, uniform); };
    return programs[features] = {name,          find("worldToClip"), find("places"), find("colour"),
                                 find("tints"), find("ambient"),     find("light"),  find("towardsLight")};
}

// Brings the driver's copy up to date if the version differs: it makes storage if needed, fills it
// with the stored pixels, then draws the shots over them. With an equal version it returns at
// once.
Gpu::Copy& Gpu::CopyOf(const Texture& texture) {
    Copy& copy = copies[Life(&texture)];
    if (copy.version == texture.GetVersion()) return copy;
    // Storage made by glTexStorage2D can't change its size, so another size needs a new texture.
    if (copy.width != texture.GetWidth() || copy.height != texture.GetHeight()) Delete(copy);
    // Set before its shots are drawn, which may show this very texture.
    copy.version = texture.GetVersion();
    // An empty picture gets no driver texture, and Draw() skips what would show it.
    if (texture.GetWidth() <= 0 || texture.GetHeight() <= 0) return copy;
    if (copy.texture == 0) {
        copy.width = texture.GetWidth();
        copy.height = texture.GetHeight();
        glGenTextures(1, &copy.texture);
        glBindTexture(GL_TEXTURE_2D, copy.texture);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, copy.width, copy.height);
    }

    // A picture of one colour that has shots needn't be uploaded: clearing to its first pixel
    // gives the same ground.
    const bool isCleared = texture.isPlain && !texture.shots.empty();
    if (!isCleared) {
        glBindTexture(GL_TEXTURE_2D, copy.texture);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, copy.width, copy.height, GL_RGBA, GL_UNSIGNED_BYTE,
                        texture.GetStoredPixels().data());
    }
    if (texture.shots.empty()) return copy;
    // The caller may be in the middle of drawing elsewhere, so its target and clip are put back
    // after the shots.
    const Target former = target;
    Bind(TargetOf(copy));
    if (isCleared) Clear(texture.GetStoredPixel(0, 0));
    for (const auto& shot : texture.shots) Draw(*shot);
    Bind(former);
    return copy;
}

// Framebuffer and depth are made when a copy is first drawn on or read, so textures that are
// merely shown don't take up memory for them. The copy must already have its driver texture and
// size.
Gpu::Target Gpu::TargetOf(Copy& copy) {
    if (copy.framebuffer == 0) {
        glGenRenderbuffers(1, &copy.depth);
        glBindRenderbuffer(GL_RENDERBUFFER, copy.depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, copy.width, copy.height);
        glGenFramebuffers(1, &copy.framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, copy.framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy.texture, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, copy.depth);
    }
    return {copy.framebuffer, copy.width, copy.height};
}

std::vector<Texture::Pixel> Gpu::Read(const Texture& texture) {
    const Target former = target;
    Bind(TargetOf(CopyOf(texture)));
    // `target` is now that of the texture, so this is its size. The product is taken as size_t,
    // beyond the range of int.
    std::vector<Texture::Pixel> pixels(size_t(target.width) * target.height);
    glReadPixels(0, 0, target.width, target.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    Bind(former);
    // This follows the return to the former target, whose framebuffer may itself be an orphan.
    DeleteOrphans();
    return pixels;
}

// OpenGL ignores the name 0 here, so a copy that lacks some of these objects can be passed too.
// The reset makes CopyOf() and TargetOf() build them anew.
void Gpu::Delete(Copy& copy) {
    glDeleteFramebuffers(1, &copy.framebuffer);
    glDeleteRenderbuffers(1, &copy.depth);
    glDeleteTextures(1, &copy.texture);
    copy = {};
}

void Gpu::DeleteOrphans() {
    for (auto& [source, copy] : copies) {
        if (source.Lives()) continue;
        // Deleting the bound framebuffer makes OpenGL fall back to 0. `target` must not keep the
        // old name, which OpenGL may give to another framebuffer later.
        if (copy.framebuffer != 0 && copy.framebuffer == target.framebuffer) target = {};
        Delete(copy);
    }
    // Entries are erased in a second step, after their driver objects have been freed, since
    // erasing alone wouldn't free those.
    std::erase_if(copies, [](const auto& entry) { return !entry.first.Lives(); });
}

}  // namespace engine
