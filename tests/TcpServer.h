// A scripted TCP peer on this machine, at a port that the system picks. It takes connections one after another, does
// with each what the test wants, and closes it.
#pragma once

#include <functional>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

class TcpServer {
public:
    explicit TcpServer(std::function<void(int socket)> serve) : _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        listen(_listener, 8);
        Port = ntohs(address.sin_port);
        _thread = std::thread([this, serve] {
            for (int client; (client = accept(_listener, nullptr, nullptr)) >= 0; close(client)) serve(client);
        });
    }
    ~TcpServer() {
        shutdown(_listener, SHUT_RDWR);
        _thread.join();
        close(_listener);
    }
    int Port = 0;

private:
    int _listener;
    std::thread _thread;
};
