#pragma once
#include "base/Ref.hpp"
#include "net/Http2Group.hpp"

#include <string>

namespace App
{

// The requests to that server ("127.0.0.1:8421") whose failure only their sender hears of.
Ref<Http2Group> GetSilentGroup(const std::string& authority);

} // namespace App
