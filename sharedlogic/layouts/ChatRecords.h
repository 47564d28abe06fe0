// What chat client and chat server send each other: one ChatProtocol a message, as JSON.
#pragma once

#include "base/Record.h"

ENUM(TavrinLib::ChatCommon, CommandType, Message, ClientLoginInform, ClientLogOffInform, SendClientList, SendHistory,
     JoinChannel, LeaveChannel, SendPrivateHistory, MessageFilterReport, ListChannels, LoginResult = 100, StopFlood,
     ClientsChanged, JoinedChannel, LeftChannel, BanGranted, ServiceMessage, BanUser = 200)
ENUM(TavrinLib::ChatCommon, BanReason, None, Flood, BadWord, UserReported, AdminBan, RichText, Links)

// Token: given by the server at login; two clients with the same one are the same. AuthData: only at login.
RECORD(TavrinLib::ChatCommon, ClientInfo, (NoKey, Id, Masked<Bytes>), (NoKey, Name, String), (NoKey, Token, String),
       (NoKey, AuthData, Masked<Bytes>))

// Tag: above 0 on a request that wants an answer, and on that answer. SendTo: the token of who gets a private message.
RECORD(TavrinLib::ChatCommon, ChatProtocol, (NoKey, CommandType, ::TavrinLib::ChatCommon::CommandType),
       (NoKey, Version, int32_t), (NoKey, Time, Now), (NoKey, ChannelName, String), (NoKey, Body, String),
       (NoKey, ClientInfo, Ref<::TavrinLib::ChatCommon::ClientInfo>),
       (NoKey, Clients, List<Ref<::TavrinLib::ChatCommon::ClientInfo>>),
       (NoKey, MessageHistory, List<Ref<ChatProtocol>>), (NoKey, SendTo, String),
       (NoKey, BanReason, ::TavrinLib::ChatCommon::BanReason), (NoKey, Tag, int32_t), (NoKey, BodyMetadata, Bytes))
