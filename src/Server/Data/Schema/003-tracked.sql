-- How many bytes of usage records a player has sent within a day, so that nobody can fill the disk with them.
CREATE TABLE tracked (player TEXT PRIMARY KEY, since BIGINT NOT NULL, bytes BIGINT NOT NULL);
