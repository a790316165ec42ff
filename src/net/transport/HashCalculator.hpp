#pragma once
#include "net/transport/HovHttp2Request.hpp"

#include <string_view>

namespace App
{

// The digest of a download, taken while its bytes arrive.
class IHashCalculator
{
public:
    virtual ~IHashCalculator() = default;
    virtual void Add(std::string_view bytes) = 0;
    virtual std::string Hash() = 0; // in upper-case hexadecimal digits; ends the calculation

    static std::unique_ptr<IHashCalculator> Create(HovHttp2::HashAlgorithmType type); // none for an unknown one
};

} // namespace App
