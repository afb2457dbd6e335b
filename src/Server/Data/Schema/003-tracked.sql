-- The number of bytes of tracking records that a player has sent within a day, to limit them.
CREATE TABLE tracked (player TEXT PRIMARY KEY, since BIGINT NOT NULL, bytes BIGINT NOT NULL);
