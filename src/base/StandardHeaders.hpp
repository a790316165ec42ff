// The standard library, read once for all sources (cmake/Hovra.cmake). No source includes this.
#pragma once
#if __has_include(<bits/stdc++.h>)
#include <bits/stdc++.h>
#else
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>
#endif
