#pragma once

#include "core/runtime/Debug.h"

#include <span>
#include <vector>

namespace game {

/// Hands out parts of one array as temporary buffers, which are valid until the end of the frame. Nothing uses it yet.
template <class T>
class FrameAllocator {
public:
    explicit FrameAllocator(size_t size, int maxAllocationsPerFrame = 20)
        : values(size), maxAllocationsPerFrame(maxAllocationsPerFrame) {}

    /// Frees all parts. The owner calls this once a frame.
    void Update() {
        index = 0;
        allocationIndex = 0;
    }

    /// The next free part. If the array is nearly used up, logs a warning and returns the shorter rest.
    std::span<T> Allocate(size_t size) {
        const size_t left = values.size() - index;
        if (size > left) {
            QZ::Debug::LogWarning("Out of space for an allocation of {0} in FrameAllocator, only {1} left", size, left);
            size = left;
        }
        if (allocationIndex++ >= maxAllocationsPerFrame) {
            QZ::Debug::LogWarning(
                "Out of allocations in VertexAllocator; increase maxAllocationsPerFrame to avoid memory allocations");
        }
        index += size;
        return std::span(values).subspan(index - size, size);
    }

private:
    std::vector<T> values;
    size_t index = 0;
    const int maxAllocationsPerFrame;
    int allocationIndex = 0;
};

}  // namespace game
