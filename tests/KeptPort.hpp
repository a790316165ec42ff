#pragma once
#include <arpa/inet.h>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <unistd.h>

// A port for a server that ends and comes back. Meanwhile connections are refused there, and no other program gets it,
// for this one never lets go of it.
class KeptPort
{
public:
    KeptPort()
    {
        const int on = 1;
        ::setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on); // the server sets it, too, and so may share it
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        if (::bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0
            || ::getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            throw std::runtime_error("no port for a test");
        Number = ntohs(address.sin_port);
    }
    KeptPort(const KeptPort&) = delete;
    ~KeptPort() { ::close(_socket); }

    int Number = 0;

private:
    const int _socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
};
