#pragma once

#include <clocale>

namespace QZ {

/// While it lives, the C library of this thread takes text as UTF-8. The archive library converts the names of entries
/// to the thread's locale, and in the default locale it fails on every name that isn't ASCII.
class Utf8Locale {
public:
    Utf8Locale() = default;
    Utf8Locale(const Utf8Locale&) = delete;
    ~Utf8Locale() {
        uselocale(previous);
        if (utf8) freelocale(utf8);
    }

private:
    const locale_t utf8 = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    const locale_t previous = uselocale(utf8);
};

}  // namespace QZ
