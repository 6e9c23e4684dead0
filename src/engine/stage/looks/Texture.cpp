/*
 * Keeps a picture as one plain colour or as pixels, with shots on top that wait to be drawn.
 * GetPixels, EditPixels and GetPixel call Develop first, which has the Gpu turn the shots into
 * pixels; the methods with Stored in their name leave them out. Whatever changes the picture
 * raises version, while Develop doesn't, as it only changes the form. Rows are stored from the
 * bottom up, so the decoders and EncodePng turn them over.
 */
#include "engine/stage/looks/Texture.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/draw/Gpu.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <png.h>
#include <stdexcept>
#include <turbojpeg.h>

namespace engine {

DESCRIBE_MEMBERS(Texture, repeats, isSmooth, detailBias)

static const AssetReader pictures(
    {".png", ".jpg", ".jpeg"},
    [](AssetFile& file) -> std::unique_ptr<Texture> {
        auto texture = std::make_unique<Texture>();
        if (!texture->Decode(file.bytes)) return file.Refuse("this is no PNG or JPEG picture");
        return texture;
    },
    AssetReader::RunsOn::AnyThread);

namespace {

/// Pictures also come from outside: a few bytes must not ask for all memory there is.
constexpr int kLargestSide = 8192;

uint8_t ToByte(float channel) {
    // Clamped first, since a number that doesn't fit a byte has no defined result in the cast. 0.5
    // gives 127.5, which becomes 128.
    return static_cast<uint8_t>(RoundToEven(Clamp01(channel) * 255));
}

Texture::Pixel ToPixel(const Colour& colour) {
    return {ToByte(colour.r), ToByte(colour.g), ToByte(colour.b), ToByte(colour.a)};
}

/// Where a place along one side lies inside the picture.
int Inside(int place, int size, bool repeats) {
    // In C++ the remainder of a negative number is negative: for size 4, -1 gives -1, then 3. The
    // size must not be 0, which GetStoredPixel rules out.
    return repeats ? (place % size + size) % size : std::clamp(place, 0, size - 1);
}

struct Picture {
    int width;
    int height;
    std::vector<Texture::Pixel> pixels;

    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}
};

std::optional<Picture> DecodePng(std::string_view bytes) {
    png_image image{.version = PNG_IMAGE_VERSION};
    // Frees what libpng holds on every way out.
    const std::unique_ptr<png_image, decltype(&png_image_free)> release(&image, png_image_free);
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return {};
    // Looked up in the header, before memory is taken for the pixels: at most 8192 * 8192 * 4
    // bytes, which is 256 MiB.
    if (image.width > kLargestSide || image.height > kLargestSide) return {};
    image.format = PNG_FORMAT_RGBA;
    Picture picture(image.width, image.height);
    // A negative row length stores the top row last.
    const int row = -int(PNG_IMAGE_ROW_STRIDE(image));
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), row, nullptr)) return {};
    return picture;
}

std::optional<Picture> DecodeJpeg(std::string_view bytes) {
    const std::unique_ptr<void, decltype(&tjDestroy)> decoder(tjInitDecompress(), tjDestroy);
    auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    int width, height, sampling, colours;
    if (tjDecompressHeader3(decoder.get(), data, bytes.size(), &width, &height, &sampling, &colours) != 0) return {};
    // Here too the size is checked before the pixels get their memory.
    if (width > kLargestSide || height > kLargestSide) return {};
    Picture picture(width, height);
    auto* pixels = reinterpret_cast<unsigned char*>(picture.pixels.data());
    // A small file could otherwise hold so many passes over the picture that decoding takes minutes.
    constexpr int flags = TJFLAG_BOTTOMUP | TJFLAG_LIMITSCANS;
    if (tjDecompress2(decoder.get(), data, bytes.size(), pixels, width, 0, height, TJPF_RGBA, flags) != 0) return {};
    return picture;
}

}  // namespace

void Texture::Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    // Otherwise Fill could return early for a texture that is already clear, and leave pixels of
    // the old size.
    isPlain = false;
    Fill(Colour::clear);
}

void Texture::Fill(const Colour& colour) {
    // Nothing changes, so version stays and nobody has to take the picture over again.
    if (IsPlain() && plain == ToPixel(colour)) return;
    isPlain = true;
    plain = ToPixel(colour);
    pixels.clear();
    shots.clear();
    ++version;
}

void Texture::AddShot(std::shared_ptr<const Shot> shot) {
    if (shot->drawings.empty() || width == 0 || height == 0) return;
    // A camera that never clears adds one in each frame.
    constexpr size_t kMostShots = 8;
    // The ninth shot pushes out the oldest.
    if (shots.size() == kMostShots) shots.erase(shots.begin());
    shots.push_back(std::move(shot));
    ++version;
}

bool Texture::ShareShots(const Texture& picture) {
    // Pixels can't be passed on as a colour and shots; false tells the caller that nothing was
    // taken over.
    if (!picture.isPlain) return false;
    // A copy of the list, since Fill clears the shots and the picture may be this texture itself.
    // The shots themselves are shared.
    const auto shared = picture.shots;
    Fill(picture.GetStoredPixel(0, 0));
    for (const auto& shot : shared) AddShot(shot);
    return true;
}

void Texture::Develop() const {
    if (shots.empty()) return;
    // The Gpu gets the texture with its shots still in place, so they are cleared only afterwards.
    pixels = Gpu::Get().Read(*this);
    isPlain = false;
    shots.clear();
}

std::span<const Texture::Pixel> Texture::GetPixels() const {
    Develop();
    return GetStoredPixels();
}

std::span<const Texture::Pixel> Texture::GetStoredPixels() const {
    // Writes the plain colour out when pixels are first asked for. The texture stays plain, as
    // both say the same.
    if (pixels.empty()) pixels.assign(size_t(width) * height, plain);
    return pixels;
}

std::span<Texture::Pixel> Texture::EditPixels() {
    // Called for what it does: the caller may change only some pixels, so the others must be there
    // before the texture stops being plain.
    GetPixels();
    isPlain = false;
    // Goes up before the caller writes, so writing later to a span that was kept isn't noticed.
    ++version;
    return pixels;
}

Colour Texture::GetPixel(int x, int y) const {
    Develop();
    return GetStoredPixel(x, y);
}

Colour Texture::GetStoredPixel(int x, int y) const {
    if (width == 0 || height == 0) return Colour::clear;
    // A plain texture may have no pixels yet, so its colour is used directly.
    const Pixel& pixel =
        isPlain ? plain : pixels[size_t(Inside(y, height, repeats)) * width + Inside(x, width, repeats)];
    return {pixel.red / 255.f, pixel.green / 255.f, pixel.blue / 255.f, pixel.alpha / 255.f};
}

void Texture::SetPixel(int x, int y, const Colour& colour) {
    // Unlike reading, writing outside the picture neither wraps nor clamps but does nothing.
    if (x < 0 || x >= width || y < 0 || y >= height) return;
    EditPixels()[size_t(y) * width + x] = ToPixel(colour);
}

Colour Texture::Sample(float u, float v) const {
    // A pixel's colour holds at its middle.
    const float x = u * width - 0.5f;
    const float y = v * height - 0.5f;
    // Rounds down, where a cast alone would turn -0.5 into 0. With a width of 2, u = 0.5 gives x =
    // 0.5, half each of pixels 0 and 1; u = 0 gives -0.5, so the left neighbour is -1, which wraps
    // or clamps.
    const int left = int(std::floor(x));
    const int bottom = int(std::floor(y));
    const Colour low = Lerp(GetPixel(left, bottom), GetPixel(left + 1, bottom), x - left);
    const Colour high = Lerp(GetPixel(left, bottom + 1), GetPixel(left + 1, bottom + 1), x - left);
    return Lerp(low, high, y - bottom);
}

bool Texture::Decode(std::string_view bytes) {
    // Goes by the first bytes, not by a file name; whatever isn't PNG is tried as JPEG.
    auto picture = bytes.starts_with("\x89PNG") ? DecodePng(bytes) : DecodeJpeg(bytes);
    // Up to here nothing was changed, so a failure keeps the old picture.
    if (!picture) return false;
    width = picture->width;
    height = picture->height;
    pixels = std::move(picture->pixels);
    shots.clear();
    isPlain = false;
    ++version;
    return true;
}

std::string Texture::EncodePng() const {
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = png_uint_32(width),
                    .height = png_uint_32(height),
                    .format = PNG_FORMAT_RGBA};
    const int row = -int(PNG_IMAGE_ROW_STRIDE(image));
    // Room for the largest possible result, so that one pass is enough; the rest is cut off once
    // the real size is known.
    std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
    png_alloc_size_t size = bytes.size();
    if (!png_image_write_to_memory(&image, bytes.data(), &size, false, GetPixels().data(), row, nullptr)) {
        throw std::runtime_error("Texture " + GetName() + " can't be a PNG picture: " + image.message);
    }
    bytes.resize(size);
    return bytes;
}

}  // namespace engine
