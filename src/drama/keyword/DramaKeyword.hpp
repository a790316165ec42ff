#pragma once
#include "drama/stage/DramaPart.hpp"
#include "records/user/progress.hpp"

namespace App
{

// What a word means.
class DramaKeyword final : public DramaPart
{
public:
    void Show(const Ref<const KeywordData>& /*keyword*/, const Callback<void()>& /*onClosed*/) {}
    void Close() {}
};

} // namespace App
