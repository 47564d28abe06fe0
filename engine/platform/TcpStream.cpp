/*
 * Runs a TCP connection on a detached thread that shares a Link with the stream object. The thread
 * resolves the name, tries the addresses in turn and then moves bytes between the socket and two
 * buffers; the callers touch just the buffers, under the mutex, and wake the thread through an
 * eventfd. Changes reach the main thread as OnChanged. In stepped time there is no thread: Connect
 * opens the connection itself and Clock::OnPoll does one round at a time.
 */
#include "engine/platform/TcpStream.h"

#include "base/Clock.h"
#include "engine/core/MainThread.h"

#include <atomic>
#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {

struct TcpStream::Link {
    static constexpr size_t MostUnread = 4 << 20; // then the other side has to wait
    static constexpr size_t MostUnsent = 16 << 20;
    static constexpr int ConnectSeconds = 20;

    mutable std::mutex mutex; // guards all of these
    TcpState state = TcpState::Connecting;
    String error;
    std::vector<uint8_t> incoming, outgoing;
    size_t taken = 0; // of incoming, by the reader
    size_t sent = 0;  // of outgoing

    TcpStream* stream = nullptr;
    // Ties posted calls to the stream. The stream holds the link, so while it lives the link that
    // such a call uses lives too.
    WeakRef<const Referable> owner;      // the same
    std::atomic<bool> announced = false; // a call of OnChanged is on its way
    int wakeUp = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    int socket = -1;       // the thread's own
    bool isPolled = false; // in stepped time, by the frames in place of a thread

    ~Link() {
        if (socket >= 0) close(socket);
        close(wakeUp);
    }

    void Wake() const {
        uint64_t one = 1;
        (void)!write(wakeUp, &one, sizeof(one));
    }
    void Announce() {
        // Changes that come before the main thread gets there share one call: three received parts
        // may give a single OnChanged, so a handler should read all that is available.
        if (announced.exchange(true)) return;
        MainThread::Post(
            [this] {
                // Reset before the handlers run, so bytes that arrive meanwhile are announced
                // again.
                announced = false;
                stream->OnChanged();
            },
            owner);
    }
    void End(const String& reason) {
        {
            std::lock_guard lock(mutex);
            // The first end wins. After Close, an error that the thread still meets is neither
            // kept nor announced.
            if (state == TcpState::Closed) return;
            state = TcpState::Closed;
            error = reason;
        }
        Announce();
    }

    bool OpenSocket(const addrinfo& address, std::stop_token stop);
    bool Open(const String& host, int port, std::stop_token stop);
    void Carry(std::stop_token stop);
    bool Round(int mostMs); // false when the connection is over
    bool Receive();
    bool Send();
};

namespace {

String SystemError(int number) { return std::strerror(number); }

void SetOption(int socket, int level, int option, const auto& value) {
    setsockopt(socket, level, option, &value, sizeof(value));
}

} // namespace

// Tries one address. False leaves the reason in errno.
bool TcpStream::Link::OpenSocket(const addrinfo& address, std::stop_token stop) {
    socket = ::socket(address.ai_family, address.ai_socktype | SOCK_NONBLOCK | SOCK_CLOEXEC, address.ai_protocol);
    if (socket < 0) return false;
    SetOption(socket, IPPROTO_TCP, TCP_NODELAY, 1);
    SetOption(socket, SOL_SOCKET, SO_KEEPALIVE, 1);
    // Lingering is off, so close returns at once while the system goes on sending what it has
    // already taken.
    SetOption(socket, SOL_SOCKET, SO_LINGER, linger{0, 0});
    int failure = connect(socket, address.ai_addr, address.ai_addrlen) == 0 ? 0 : errno;
    if (failure == EINPROGRESS) {
        // The eventfd is watched too, so that Close can interrupt the attempt. The time limit
        // holds for each address: three silent ones take up to 60 seconds.
        pollfd waits[] = {{socket, POLLOUT, 0}, {wakeUp, POLLIN, 0}};
        int came = poll(waits, 2, ConnectSeconds * 1000);
        socklen_t size = sizeof(failure);
        if (came <= 0)
            failure = ETIMEDOUT;
        else if (stop.stop_requested())
            failure = ECANCELED;
        else
            getsockopt(socket, SOL_SOCKET, SO_ERROR, &failure, &size);
    }
    if (failure == 0) return true;
    close(std::exchange(socket, -1));
    // close may change errno, so the reason is stored after it.
    errno = failure;
    return false;
}

bool TcpStream::Link::Open(const String& host, int port, std::stop_token stop) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    int failure = getaddrinfo(host.CStr(), std::to_string(port).c_str(), &wanted, &found);
    // getaddrinfo cannot be interrupted, so a stop requested meanwhile is noticed here. Close has
    // set the state by then, so there is nothing to report.
    if (stop.stop_requested()) {
        if (failure == 0) freeaddrinfo(found);
        return false;
    }
    if (failure != 0) {
        End(Format("{}: {}", host, gai_strerror(failure)));
        return false;
    }
    bool open = false;
    for (addrinfo* one = found; one && !open && !stop.stop_requested(); one = one->ai_next)
        open = OpenSocket(*one, stop);
    // Read before freeaddrinfo, which might change errno.
    String reason = open ? String() : SystemError(errno);
    freeaddrinfo(found);
    if (stop.stop_requested()) return false;
    if (!open) {
        End(Format("{}:{}: {}", host, port, reason));
        return false;
    }
    {
        std::lock_guard lock(mutex);
        state = TcpState::Connected;
    }
    Announce();
    return true;
}

// Moves bytes until one side ends it.
void TcpStream::Link::Carry(std::stop_token stop) {
    // Round(-1) sleeps without limit, so a request to stop must be followed by Wake.
    while (!stop.stop_requested())
        if (!Round(-1)) return;
    Send(); // what was written just before the end still goes out, as far as the system takes it
}

bool TcpStream::Link::Round(int mostMs) {
    pollfd waits[] = {{socket, 0, 0}, {wakeUp, POLLIN, 0}};
    {
        std::lock_guard lock(mutex);
        // With 4 MB unread the socket is no longer read; the system's buffer fills and TCP holds
        // the sender back. The check comes before receiving, so one part of up to 64 KB can go
        // beyond the limit.
        if (incoming.size() - taken < MostUnread) waits[0].events |= POLLIN;
        // Asked for just when something is unsent: an idle socket is nearly always writable, and
        // poll would return at once each time.
        if (sent < outgoing.size()) waits[0].events |= POLLOUT;
    }
    if (poll(waits, 2, mostMs) < 0 && errno != EINTR) {
        End(SystemError(errno));
        return false;
    }
    if (waits[1].revents) {
        // One read sets the counter back to zero, however many wakes added to it. Left unread, it
        // would keep poll from sleeping.
        uint64_t count;
        (void)!read(wakeUp, &count, sizeof(count));
    }
    if (waits[0].revents & (POLLIN | POLLHUP | POLLERR) && !Receive()) return false;
    return !(waits[0].revents & POLLOUT) || Send();
}

bool TcpStream::Link::Receive() {
    uint8_t part[64 << 10];
    ssize_t got = recv(socket, part, sizeof(part), 0);
    if (got < 0 && (errno == EAGAIN || errno == EINTR)) return true;
    if (got <= 0) {
        // Zero bytes mean that the other side ended its stream in order, which leaves the error
        // null.
        End(got == 0 ? String() : SystemError(errno));
        return false;
    }
    {
        std::lock_guard lock(mutex);
        incoming.insert(incoming.end(), part, part + got);
    }
    Announce();
    return true;
}

bool TcpStream::Link::Send() {
    // The lock is held during send because Write may move the buffer. The socket does not block,
    // so this stays short.
    std::unique_lock lock(mutex);
    if (sent == outgoing.size()) return true;
    // MSG_NOSIGNAL turns a broken connection into an error instead of a SIGPIPE that would end the
    // process.
    ssize_t went = send(socket, outgoing.data() + sent, outgoing.size() - sent, MSG_NOSIGNAL);
    if (went < 0 && errno != EAGAIN && errno != EINTR) {
        String reason = SystemError(errno);
        // End locks the same mutex, which must not be locked twice by one thread.
        lock.unlock();
        End(reason);
        return false;
    }
    // The system may take a part: of 100 bytes it takes 60, `sent` becomes 60, and the next round
    // offers the other 40.
    if (went > 0) sent += static_cast<size_t>(went);
    if (sent == outgoing.size()) {
        outgoing.clear();
        sent = 0;
    }
    return true;
}

Ref<TcpStream> TcpStream::Connect(const String& host, int port) {
    auto stream = New<TcpStream>();
    stream->_link = std::make_shared<Link>();
    stream->_link->stream = stream.Get();
    stream->_link->owner = stream.Get();
    if (Clock::IsStepped()) {
        Link& link = *stream->_link;
        if (link.Open(host, port, {}))
            Clock::OnPoll.Subscribe(stream.Get(), [self = stream.Get(), &link] {
                if (self->State() == TcpState::Connected && !link.Round(0)) self->Close();
            });
        link.isPolled = true;
        return stream;
    }
    // A name server may take its time, so nobody waits for the thread: it holds the link, and leaves when told to.
    std::jthread thread([link = stream->_link, host, port](std::stop_token stop) {
        if (link->Open(host, port, stop)) link->Carry(stop);
    });
    // A detached jthread is neither stopped nor joined by its destructor, so this source is how
    // Close reaches it.
    stream->_stop = thread.get_stop_source();
    thread.detach();
    return stream;
}

TcpStream::~TcpStream() { Close(); }

TcpState TcpStream::State() const {
    std::lock_guard lock(_link->mutex);
    return _link->state;
}

String TcpStream::Error() const {
    std::lock_guard lock(_link->mutex);
    return _link->error;
}

size_t TcpStream::Available() const {
    std::lock_guard lock(_link->mutex);
    return _link->incoming.size() - _link->taken;
}

size_t TcpStream::Read(std::span<uint8_t> into) {
    std::lock_guard lock(_link->mutex);
    std::vector<uint8_t>& incoming = _link->incoming;
    size_t unread = incoming.size() - _link->taken, count = std::min(unread, into.size());
    std::copy_n(incoming.begin() + static_cast<ptrdiff_t>(_link->taken), count, into.begin());
    _link->taken += count;
    if (_link->taken == incoming.size()) {
        incoming.clear();
        _link->taken = 0;
    }
    // Counts what was unread before this call. At 4 MB or more the thread may be asleep without
    // watching for input, and has to look at the buffer again.
    if (unread >= Link::MostUnread) _link->Wake(); // it may have stopped receiving
    return count;
}

Bytes TcpStream::Read(size_t most) {
    std::vector<uint8_t> bytes(std::min(most, Available()));
    // The two calls lock separately, so another reader may have taken bytes in between.
    bytes.resize(Read(std::span(bytes)));
    return Bytes(std::move(bytes));
}

bool TcpStream::Write(std::span<const uint8_t> bytes) {
    {
        std::lock_guard lock(_link->mutex);
        if (_link->state != TcpState::Connected) return false;
        // All or nothing: with 15 MB unsent, a write of 2 MB is refused and ends the connection.
        // So does a single write above 16 MB.
        if (_link->outgoing.size() - _link->sent + bytes.size() <= Link::MostUnsent) {
            _link->outgoing.insert(_link->outgoing.end(), bytes.begin(), bytes.end());
            _link->Wake();
            return true;
        }
    }
    _stop.request_stop();
    _link->End("the other side takes nothing any more");
    _link->Wake();
    return false;
}

void TcpStream::Close() {
    if (!_link) return;
    // Without a thread the socket is ours to close here. Otherwise it belongs to the thread and is
    // closed with the link.
    if (_link->isPolled && _link->socket >= 0) {
        _link->Send();
        close(std::exchange(_link->socket, -1));
    }
    _stop.request_stop();
    {
        std::lock_guard lock(_link->mutex);
        _link->state = TcpState::Closed;
    }
    // Must follow the request to stop: a thread woken earlier could find nothing to do and sleep
    // again.
    _link->Wake();
}

} // namespace engine
