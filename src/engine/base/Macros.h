#pragma once

/// Expands to macro(a) macro(b) … for up to 1,024 arguments. The preprocessor has no loops, so each EXPAND scans the
/// text four more times, and each scan takes four more arguments.
#define ENGINE_FOR_EACH(macro, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_FOR_EACH_STEP(macro, __VA_ARGS__)))
#define ENGINE_FOR_EACH_STEP(macro, first, ...) macro(first) __VA_OPT__(ENGINE_FOR_EACH_2ND(macro, __VA_ARGS__))
#define ENGINE_FOR_EACH_2ND(macro, second, ...) macro(second) __VA_OPT__(ENGINE_FOR_EACH_3RD(macro, __VA_ARGS__))
#define ENGINE_FOR_EACH_3RD(macro, third, ...) macro(third) __VA_OPT__(ENGINE_FOR_EACH_4TH(macro, __VA_ARGS__))
#define ENGINE_FOR_EACH_4TH(macro, fourth, ...) \
    macro(fourth) __VA_OPT__(ENGINE_FOR_EACH_AGAIN ENGINE_PARENTHESES(macro, __VA_ARGS__))
#define ENGINE_FOR_EACH_AGAIN() ENGINE_FOR_EACH_STEP
#define ENGINE_PARENTHESES ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
